// The popups of the news: a film, the notes of an update, or a short word. One waits until the other is closed.
#pragma once

#include <memory>

#include "engine/scene/ComponentType.h"
#include "engine/tasks/Task.h"

class Dialog;
class Texture;

enum class UpdatePopupButton { Update, Play };

class NotificationMenu : public Component {
public:
    static inline Ref<NotificationMenu> main;
    NotificationMenu() { main = this; }

    struct News {
        std::string title;
        int id;
        bool pushNotif;
        News(std::string title, int id, bool pushNotif) : title(std::move(title)), id(id), pushNotif(pushNotif) {}
    };
    // True once it is open, or was just now; false when its picture couldn't be had.
    Task<bool> OpenVideo(News news, std::string imageUrl, std::string link);
    Task<bool> OpenUpdate(News news, std::string notes, UpdatePopupButton button);
    Task<bool> OpenPeak(News news, std::string text, std::string imageUrl);  // no address: without a picture

    static Task<std::shared_ptr<Texture>> LoadRemoteImage(std::string url);  // none when that fails; it is logged

private:
    bool WasShownRecently(int id);
    Task<> Turn();  // until no other popup is open
    Dialog& Begin(const News& news, const std::string& type);

    Ref<Dialog> popup;
    struct Shown {
        int id;
        double time;
    };
    std::vector<Shown> recentlyShown;
};
