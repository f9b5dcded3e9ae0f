/*
 * Compares the server's list of news ids with the ids recorded on the device and opens the missing
 * ones one after another. ShowUnseen drives the round: each id goes through Show, which fetches
 * the item, and OpenPopup, which picks the kind of popup. Push messages come in through
 * ShowNotification and take the same path from Show on. An id is recorded only after OpenPopup has
 * returned true, so a failed download leaves it for another time.
 */
#include "game/screens/online/NewsNotifications.h"

#include <algorithm>
#include <random>

#include <nlohmann/json.hpp>

#include "engine/log/Log.h"
#include "engine/scene/Scene.h"
#include "game/screens/online/NotificationMenu.h"
#include "game/screens/online/Online.h"
#include "game/screens/online/RemoteConfig.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/core/files/StorageRoots.h"

COMPONENT(NewsNotifications)

namespace {
using Ids = std::vector<int>;

FilePath RecordFile(const char* name) { return StorageRoots::GetNotificationFile(name, NotificationScope::Global); }
FilePath SeenFile() { return RecordFile("Seen_Push_Notifications"); }
FilePath VersionFile() { return RecordFile("Last_Played_Version"); }

bool Holds(const Ids& ids, int id) { return std::find(ids.begin(), ids.end(), id) != ids.end(); }

// Reads the file afresh on each call, because another popup may have recorded its id while this
// one was waiting.
void MarkSeen(int id) {
    Ids seen = JsonWrapper::TryLoad<Ids>(SeenFile()).value_or(Ids());
    if (Holds(seen, id)) return;
    seen.push_back(id);
    JsonWrapper::Save(SeenFile(), seen, false);
}

std::string Folder() {
    return RemoteConfig::GetString("Database_CDN_Domain", Online::Address() + "/Zarvo2") +
           (NewsNotifications::IsSandbox() ? "/Sandbox_Notifications" : "/Notifications");
}

// Keeps caches on the way from answering: 8-4-4-4-12 hexadecimal digits
std::string NewGuid() {
    static std::mt19937 random(std::random_device{}());
    // Only the x's are replaced; the fixed 4 and 8 mark a random UUID of version 4.
    std::string guid = "xxxxxxxx-xxxx-4xxx-8xxx-xxxxxxxxxxxx";
    for (char& digit : guid)
        if (digit == 'x') digit = "0123456789abcdef"[random() % 16];
    return guid;
}

std::string Joined(const Ids& ids) {
    std::string text;
    for (const int id : ids) text += (text.empty() ? "" : ", ") + std::to_string(id);
    return text;
}

// With a text of A, mark, B, mark, C the title is B. Without the second mark it is all that
// follows the first, since substr takes npos as "to the end". Without a mark there is none.
std::optional<std::string> ShownTitle(const std::string& title) {
    const std::string_view mark = "</color>\n";
    const auto start = title.find(mark);
    if (start == std::string::npos) return {};
    const std::string rest = title.substr(start + mark.size());
    return rest.substr(0, rest.find(mark));
}
}

void NewsNotifications::AddTo(Scene& scene) {
    SceneObject& news = scene.Add("News");
    news.Add<NotificationMenu>();
    news.Add<NewsNotifications>();
}

bool NewsNotifications::IsSandbox() {
    return StorageRoots::NotificationExists("Notification_Enable_Sandbox", NotificationScope::Global);
}

void NewsNotifications::TryShowLocalNotifications() {
    if (Online::IsAllowed()) Start(ShowUnseen());
}
void NewsNotifications::ShowNotification(int id, bool pushNotif) { Start(ShowOne(id, pushNotif)); }
Task<> NewsNotifications::ShowOne(int id, bool pushNotif) { co_await Show(id, pushNotif); }

// The records change only with what the player really saw: whoever quits or loses the connection finds the rest later.
Task<> NewsNotifications::ShowUnseen() {
    lastPlayedVersion = JsonWrapper::TryLoad<int>(VersionFile()).value_or(-1);
    // No file at all means the list is met for the first time; an empty list on file doesn't.
    const auto old = JsonWrapper::TryLoad<Ids>(SeenFile());
    const auto current = co_await FetchJson<Notification_IDs>(Folder() + "/Notification_IDs.txt");
    if (!current) co_return;
    Ids seen = current->notifications;
    // With 5, 4, 3 on the server and 3, 2 on file, 3 stays: 5 and 4 are shown below, and 2 leaves
    // the record because the server no longer lists it. Without a file all three stay and nothing
    // is shown.
    if (old) std::erase_if(seen, [&](int id) { return !Holds(*old, id); });
    // Saved before the first popup, because MarkSeen adds to this file.
    JsonWrapper::Save(SeenFile(), seen, false);
    bool hasAll = true;
    if (old) {
        Log::Info("IDs: " + Joined(current->notifications));
        for (const int id : current->notifications) {
            if (Holds(seen, id)) continue;
            Log::Info("Showing: " + std::to_string(id));
            // Awaited on a line of its own: behind "hasAll &&" the remaining items would be
            // skipped after the first failure.
            const bool wasShown = co_await Show(id, false);
            hasAll = hasAll && wasShown;
        }
    }
    // After a failure the old version stays on file, so an update that couldn't be shown still
    // counts as new next time.
    if (hasAll) JsonWrapper::Save(VersionFile(), CurrentVersionNumber, false);
}

Task<bool> NewsNotifications::Show(int id, bool pushNotif) {
    const std::string number = std::to_string(id);
    if (IsSandbox()) Log::Info("Showing notif with id " + number + " and pushNotif " + (pushNotif ? "True" : "False"));
    const auto item = co_await FetchJson<Notification>(Folder() + "/Notification_" + number + ".txt");
    if (!item) co_return false;
    const bool wasShown = co_await OpenPopup(*item, id, pushNotif);
    if (wasShown) MarkSeen(id);
    co_return wasShown;
}

// True also when there is nothing to open.
Task<bool> NewsNotifications::OpenPopup(const Notification& item, int id, bool pushNotif) {
    const auto title = ShownTitle(item.title);
    NotificationMenu& menu = *NotificationMenu::main;
    // True, so that Show records the id and the item isn't fetched again at every start.
    if (!title) co_return true;
    const NotificationMenu::News news(*title, id, pushNotif);
    if (item.type == Notification::Peak) co_return co_await menu.OpenPeak(news, item.message, item.imageUrl);
    if (item.type == Notification::Video) {
        // Cuts the link at the first '@'; without one, find gives npos and the whole link stays.
        const std::string link = item.videoUrl.substr(0, item.videoUrl.find('@'));
        co_return co_await menu.OpenVideo(news, item.imageUrl, link);
    }
    // With a current version of 5 and 4 played last, news of version 5 offers Play, of version 6
    // Update, and of version 4 opens nothing.
    if (item.type == Notification::Update && lastPlayedVersion < item.latestVersion) {
        const bool isHere = item.latestVersion <= CurrentVersionNumber;
        const auto button = isHere ? UpdatePopupButton::Play : UpdatePopupButton::Update;
        co_return co_await menu.OpenUpdate(news, item.message, button);
    }
    co_return true;
}

template <class T> Task<std::optional<T>> NewsNotifications::FetchJson(std::string url) {
    const HttpAnswer answer = co_await Online::Get(url + "?random=" + NewGuid());
    std::optional<T> record;
    std::string problem = answer.problem;
    if (answer.arrived) try {
            Log::Info("Queried '" + url + "', got:\n" + answer.text);
            // Read into a local first: if parsing throws halfway, record stays empty and the
            // caller sees a failure.
            T read;
            T::Fields().Read(ParseJson(answer.text), &read);
            record = std::move(read);
        } catch (const std::exception& error) { problem = error.what(); }
    if (!problem.empty()) Log::Error("Error when reaching '" + url + "'\n" + problem);
    co_return record;
}
