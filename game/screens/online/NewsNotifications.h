// Shows on the title screen what is new: every item on the server's list that the player hasn't seen.
// Where the list is met for the first time, all that stands on it counts as seen.
#pragma once

#include <optional>

#include "engine/scene/ComponentType.h"
#include "engine/tasks/Task.h"

class Scene;

struct Notification_IDs {
    std::vector<int> notifications;  // as they are shown
    FIELDS(Notification_IDs, notifications)
};

struct Notification {
    enum Type { Video = 0, Update = 1, Peak = 3 };
    int type = Video;
    std::string title;  // what stands after the first "</color>\n", up to the next
    std::string imageUrl, videoUrl, message;
    int latestVersion = 0;  // of an update
    FIELDS(Notification, type, title, imageUrl, videoUrl, message, latestVersion)
};

class NewsNotifications : public Component {
public:
    static inline Ref<NewsNotifications> main;
    NewsNotifications() { main = this; }
    static void AddTo(Scene& scene);

    static constexpr int CurrentVersionNumber = 5;  // rises with what an update can announce
    void TryShowLocalNotifications();
    void ShowNotification(int id, bool pushNotif);  // the flag: a push message asked for it
    static bool IsSandbox();                        // for the makers: news on trial, and a talkative log

private:
    Task<> ShowUnseen();
    Task<> ShowOne(int id, bool pushNotif);
    Task<bool> Show(int id, bool pushNotif);  // false: it couldn't be had, so the next start tries again
    Task<bool> OpenPopup(const Notification& item, int id, bool pushNotif);
    template <class T> Task<std::optional<T>> FetchJson(std::string url);

    int lastPlayedVersion = -1;
};
