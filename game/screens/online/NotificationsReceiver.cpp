/*
 * Gets the player's leave for push messages, subscribes to the topics, and turns arriving messages
 * into news on the title screen. OnStart waits for the services; then the player is either
 * registered at once or asked first, and both ways meet in RegisterForMessages. The listener set
 * there only drops messages into a locked inbox, which OnFrame empties, so they are handled in the
 * frame loop whatever thread they came on. Callbacks that need the component hold a Ref and check
 * it, because it may be gone when they run.
 */
#include "game/screens/online/NotificationsReceiver.h"

#include <mutex>

#include "engine/log/Log.h"
#include "engine/math/NumberText.h"
#include "game/screens/online/Analytics.h"
#include "game/screens/online/CloudServiceInit.h"
#include "game/screens/online/NewsNotifications.h"
#include "game/screens/online/Online.h"
#include "game/screens/online/PushService.h"
#include "game/screens/online/TopicSubscriptions.h"
#include "game/tools/core/GameInit.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/scenes/SceneLoader.h"
#include "game/tools/ui/dialogs/ConfirmMenu.h"
#include "game/tools/ui/screens/ScreenManager.h"

COMPONENT(NotificationsReceiver)

struct NotificationsReceiver::Inbox {
    std::mutex lock;
    std::vector<PushMessage> messages;
};

namespace {
constexpr auto global = NotificationScope::Global;
constexpr int firstSession = 3;  // in which the player may be asked

bool IsSandbox() { return NewsNotifications::IsSandbox(); }
std::string Word(bool yes) { return yes ? "True" : "False"; }
void Tell(const std::string& text) { Log::Info("NotificationsReceiver " + text); }
void TellSandbox(const std::string& text) {
    if (IsSandbox()) Log::Info(text);
}

// Nothing else wants an answer there.
bool IsTitleFree() {
    return SceneState::IsHomeScene() && ScreenManager::main && ScreenManager::main->StackCount() == 1;
}
}

void NotificationsReceiver::OnStart() {
    Tell("start");
    CloudServiceInit::WhenReady([self = Ref(this)] {
        if (self) self->Start(self->AskMenuProcess_Android());
    });
}

// The question

Task<> NotificationsReceiver::AskMenuProcess_Android() {
    Tell("AskMenuProcess_Android (debug: " + Word(IsSandbox()) + ")");
    TellSandbox("Ask menu process");
    if (Online::IsAllowed()) {
        RegisterForMessages("old_or_new_granted");
        TellSandbox("Has permission, ran setup");
        co_return;
    }
    // The count is taken one higher: at 1 this is 2 and stops, at 2 it is 3 and goes on.
    if (GameInit::SessionCount + 1 < firstSession) co_return Tell("session cnt < 3");
    // AskPermission leaves this mark after a yes. A no leaves none, so the question can come back
    // after the waiting time.
    if (StorageRoots::NotificationExists("dont_ask_again", global)) co_return Tell("dont_ask_again");
    while (!IsTitleFree()) co_await NextFrame();
    Tell("try open ask menu");
    // 360 hours, which is 15 days.
    const std::chrono::hours wait(15 * 24);
    if (StorageRoots::ShouldShowReminder("ask_notifications", wait, 25, false, global)) OpenAskMenu();
    else Tell("failed to open ask menu, notification file failed");
}

void NotificationsReceiver::OpenAskMenu() {
    Tell("open ask menu");
    ConfirmMenu::Open({.text = Loc::Notify_For_New_Releases,
                       .confirmText = Loc::Notify_Me,
                       .confirmAction =
                           [self = Ref(this)] {
                               if (self) self->AskPermission();
                           },
                       .cancelAction = [] { NotificationAnalytics::LogAsked(false); }});
}

// "Notify Me!" is the permission: here no system asks a second time.
void NotificationsReceiver::AskPermission() {
    TellSandbox("Asking permission");
    // Must come first: TryShowLocalNotifications does nothing while the player hasn't allowed it.
    Online::Allow();
    if (NewsNotifications::main) NewsNotifications::main->TryShowLocalNotifications();  // from here on, more is new
    TellSandbox("OnGranted ran");
    RegisterForMessages("granted");
    NotificationAnalytics::LogAsked(true);
    // Keeps the question away for good, even if Online::IsAllowed should later turn false.
    StorageRoots::MarkNotificationShown("dont_ask_again", global);
}

// The service

void NotificationsReceiver::RegisterForMessages(const std::string& source) {
    TopicSubscriptions::RefreshToken([self = Ref(this), source](bool success, const std::string&) {
        if (!self) return;
        TellSandbox("Authorized: " + Word(success) + (success ? ", with a token" : ""));
        // Only the topics depend on success. Listening and the event follow either way, so a
        // failure is counted too.
        if (success) self->SubscribeTopics();
        self->ListenForMessages();
        NotificationAnalytics::LogAllowed(source, success);
    });
}

// Joins "extra" and the topic of the current version and leaves those of all earlier ones. With a
// current version of 3 it joins 3 and leaves 0, 1 and 2. This runs again at each successful
// registration, so a device that skipped versions also gets rid of its old topics.
void NotificationsReceiver::SubscribeTopics() {
    const bool sandbox = IsSandbox();
    const Ref<NotificationsReceiver> self(this);
    TopicSubscriptions::Subscribe("extra", sandbox, [self](bool success) {
        if (self) self->OnExtraTopicSubscribed(success);
    });
    TopicSubscriptions::Subscribe(std::to_string(CurrentVersionNumber), sandbox, [self](bool success) {
        if (self) self->OnVersionTopicSubscribed(success);
    });
    for (int old = 0; old < CurrentVersionNumber; ++old) {
        const std::string topic = std::to_string(old);
        // Copies the topic, because the answer may come after this turn of the loop has ended.
        TopicSubscriptions::Unsubscribe(
            topic, sandbox, [topic](bool success) { TellSandbox("Ubsub from '" + topic + "': " + Word(success)); });
    }
}

void NotificationsReceiver::OnExtraTopicSubscribed(bool success) {
    // The mark is there to log the event once, with the result of that first attempt; the sandbox
    // log tells of every attempt.
    if (StorageRoots::TryShowOnce("new_notif_sub_extra", global)) NotificationAnalytics::LogSubscribeToExtra(success);
    TellSandbox("Extra sub: " + Word(success));
}

void NotificationsReceiver::OnVersionTopicSubscribed(bool success) {
    // The last topic is reckoned as the one before the current, not read from a record, so it may
    // differ from what the device really had.
    if (StorageRoots::TryShowOnce("new_notif_sub_version", global))
        NotificationAnalytics::LogSubscribeToVersion(CurrentVersionNumber, CurrentVersionNumber - 1, success);
    TellSandbox("Version '" + std::to_string(CurrentVersionNumber) + "' sub: " + Word(success));
}

void NotificationsReceiver::ListenForMessages() {
    const auto inbox = receivedMessages = std::make_shared<Inbox>();
    // Shares the inbox and not the component: a message that comes after the component is gone
    // still lands in living memory.
    PushService::main->onReceived = [inbox](const PushMessage& message) {
        const std::scoped_lock guard(inbox->lock);
        inbox->messages.push_back(message);
    };
}

// Its messages

void NotificationsReceiver::OnFrame() {
    // There is no inbox until registration has answered.
    if (!receivedMessages) return;
    std::vector<PushMessage> messages;
    {
        const std::scoped_lock guard(receivedMessages->lock);
        // Swapped out under the lock and handled after it, so the service's thread never waits for
        // the handling.
        messages.swap(receivedMessages->messages);
    }
    if (!messages.empty()) TellSandbox("New message");
    // A message that arrives outside the title screen is dropped here, unless the player opened
    // the game with it.
    for (const PushMessage& message : messages)
        if (message.opensGame || SceneState::IsHomeScene()) HandlePayload(message.data, message.opensGame);
}

void NotificationsReceiver::HandlePayload(const std::map<std::string, std::string>& data, bool opened) {
    const auto idText = data.find("notif_id"), typeText = data.find("type");
    if (IsSandbox()) {
        Log::Info("New message payload:");
        for (const auto& [key, value] : data) Log::Info(key + ": " + value);
        Log::Info("-------------");
        Log::Info("New message has ID: " + Word(idText != data.end()));
        Log::Info("New message has type: " + Word(typeText != data.end()));
    }
    if (idText == data.end() || typeText == data.end()) return;
    int id, type;
    // An empty type is allowed: id "12" with type "" shows the news but logs no receipt. A type
    // that isn't a number, or a missing key, stops the whole message. The variable type is read
    // only if it was filled.
    const bool hasType = !typeText->second.empty();
    if (!ReadNumberText(idText->second, id) || (hasType && !ReadNumberText(typeText->second, type))) return;
    // An opened message may find the player in any scene, so OpenNews goes to the title first. The
    // other kind gets past OnFrame only on the title screen.
    if (opened) Start(OpenNews(id));
    else NewsNotifications::main->ShowNotification(id, true);
    if (hasType) NotificationAnalytics::LogReceived(type, id);
}

// From anywhere in the game to the title screen, where news are shown.
Task<> NotificationsReceiver::OpenNews(int id) {
    SceneLoader& loader = *SceneLoader::main;  // stays as long as we do
    while (loader.isLoading) co_await NextFrame();
    // Looked at only after a running load has ended, since that load may itself change the scene.
    if (!SceneState::IsHomeScene()) loader.LoadHomeScene();
    while (loader.isLoading || !NewsNotifications::main) co_await NextFrame();
    // The loop above has waited until the title scene's news component exists, so main can be used
    // here.
    NewsNotifications::main->ShowNotification(id, true);
}
