/*
 * Checks when a player is asked about notifications, which topics the game follows, and how a
 * received message turns into a news dialog. A fake phone service takes the place of the real one,
 * notes the topics and delivers messages on a thread of its own. The frames run afterwards carry
 * them to the title screen. Tests that send a message first wait until the receiver has set
 * onReceived, since calling an empty std::function throws.
 */
#include "game/screens/online/NewsNotifications.h"
#include "game/screens/online/NotificationsReceiver.h"
#include "game/screens/online/PushService.h"
#include "game/tools/scenes/SceneLoader.h"
#include "game/tools/ui/dialogs/LoadingMenu.h"
#include "tests/game/screens/online/OnlineTest.h"

namespace {
// Answers from another thread, as the real ones do.
class PhoneService : public PushService {
public:
    ~PhoneService() override { WaitForThreads(); }
    void WaitForThreads() {
        // The list is emptied before joining, so a second call finds nothing: the fixture and the
        // destructor both call this, and a thread can be joined just once. One left unjoined would
        // end the program when destroyed.
        for (std::thread& thread : std::exchange(threads, {})) thread.join();
    }
    void DeleteToken(std::function<void()> done) override { threads.emplace_back(done); }
    void RequestToken(std::function<void(std::optional<std::string>)> done) override { done("token"); }
    void Subscribe(const std::string& topic, std::function<void(std::string)> done) override {
        topics.push_back("+" + topic);
        done("");
    }
    void Unsubscribe(const std::string& topic, std::function<void(std::string)> done) override {
        topics.push_back("-" + topic);
        // Every unsubscription reports a problem, yet the test below expects all topics to be gone
        // through, so one such answer must not stop the rest.
        done("unknown");
    }
    void Send(const PushMessage& message) {
        // Joined at once, so the message outlives the thread that refers to it, and the handler
        // has returned before the test goes on.
        std::thread([&] { onReceived(message); }).join();
    }
    std::vector<std::string> topics;
    std::vector<std::thread> threads;
};
}

class PushTest : public OnlineTest {
protected:
    PushTest() { PushService::main = service; }
    ~PushTest() override {
        // The threads have to finish while what their callbacks use still exists. A plain service
        // then replaces the global one for later tests.
        service->WaitForThreads();
        PushService::main = std::make_shared<PushService>();
    }
    void Begin() {
        NewsNotifications::AddTo(scene);
        scene.Add("Notifications").Add<NotificationsReceiver>();
        RunFrames(3);
    }
    std::shared_ptr<PhoneService> service = std::make_shared<PhoneService>();
};

TEST_F(PushTest, TheThirdStartAsksAndTheAnswerIsKept) {
    for (const char* answer : {"Cancel", "Notify Me!"}) {
        SCOPED_TRACE(answer);
        // Forgets the answer of the round before, so both answers start from a player who has not
        // been asked.
        StorageRoots::GetSavingFolder().DeleteFolder();
        Choose(false, false);
        GameInit::SessionCount = 1;
        Begin();
        EXPECT_EQ(Shown(), "");
        GameInit::SessionCount = 2;
        Begin();
        ASSERT_EQ(Shown(), "Want to be notified when a new update releases?|Cancel|Notify Me!");
        Answer(answer);
        Pass();
        const bool agrees = std::string(answer) == "Notify Me!";
        const auto isAsked = [&] { return !server.TakeRequests().empty(); };
        // A request after "Notify Me!" may take a while, so it is waited for. After "Cancel" one
        // look is enough, as Pass has already given it time to come.
        EXPECT_EQ(agrees ? Until(isAsked) : isAsked(), agrees) << "what is out by now is no news";
        EXPECT_EQ(Online::IsAllowed(), agrees);
        // Starting again reads the settings anew, which shows that the answer was saved and not
        // just held in memory.
        Online::Start();
        EXPECT_EQ(Online::IsAllowed(), agrees);
        GameInit::SessionCount = 27;  // too early for a second time
        Begin();
        EXPECT_EQ(Shown(), "");
    }
}

TEST_F(PushTest, MessagesShowNewsOnTheTitleScreenOnly) {
    Begin();
    ASSERT_TRUE(Until([&] { return service->topics.size() == 7; }));
    const std::vector<std::string> wanted = {"+/topics/extra", "+/topics/5", "-/topics/0", "-/topics/1",
                                             "-/topics/2",     "-/topics/3", "-/topics/4"};
    EXPECT_EQ(service->topics, wanted);
    server.Put("/Zarvo2/Notifications/Notification_9.txt", R"({"type": 3, "title": "</color>\nMoon", "message": "!"})");
    ASSERT_TRUE(Until([&] { return bool(service->onReceived); }));
    // Without a title screen the message has to be dropped, not kept: it must not open later, when
    // the screen is back.
    SceneState::homeScreen = {};
    service->Send({{{"notif_id", "9"}, {"type", "3"}}});
    Pass();
    SceneState::homeScreen = *base;
    // An id that is no number, then a message without a type: both are ignored. The last one shows
    // that an empty type is enough as long as the field is there.
    service->Send({{{"notif_id", "nine"}, {"type", "3"}}});
    service->Send({{{"notif_id", "9"}}});
    Pass();
    EXPECT_EQ(Shown(), "");
    service->Send({{{"notif_id", "9"}, {"type", ""}}});
    EXPECT_TRUE(Until([&] { return Shown() == "Moon|!|Close"; }));
}

TEST_F(PushTest, ATappedMessageLeadsFromTheFlightToItsNews) {
    server.Put("/Zarvo2/Notifications/Notification_9.txt", R"({"type": 3, "title": "</color>\nMoon", "message": "!"})");
    SceneLoader::Initialize();
    // The Home scene is built here with just what the news needs: a title, its screen manager and
    // the notifications.
    SceneLoader::Register(SceneType::Home, [](Scene& made) {
        RectTransform& canvas = Canvas::New(made).rect();
        MenuScreen& title = Make::Screen(canvas, "Title");
        SceneState::homeScreen = title;
        made.Add("Screens").Add<ScreenManager>().Initialize(title);
        NewsNotifications::AddTo(made);
    });
    // Holds the loader, the loading menu and the receiver apart from the scene that is left, so
    // they are still there to bring the message over.
    Scene& lasting = Scenes::New(SceneLoader::GetSceneName(SceneType::Base));
    lasting.Add("Scenes").Add<SceneLoader>();
    LoadingMenu::New(Canvas::New(lasting).rect());
    lasting.Add("Notifications").Add<NotificationsReceiver>();
    Scenes::SetActive(scene);
    SceneState::homeScreen = {};
    ASSERT_TRUE(Until([&] { return bool(service->onReceived); }));
    service->Send({{{"notif_id", "9"}, {"type", "3"}}, true});
    const auto isShown = [&] {
        // Home brings its own screen manager, so the pointer is fetched anew at each try; while
        // the scene changes there may be none.
        manager = ScreenManager::main;
        return manager && Shown() == "Moon|!|Close";
    };
    EXPECT_TRUE(Until(isShown));
    EXPECT_EQ(SceneLoader::CurrentScene(), SceneType::Home);
    // The list is global, and handlers left in it would still be called in later tests.
    Scenes::onLoaded.Clear();
}
