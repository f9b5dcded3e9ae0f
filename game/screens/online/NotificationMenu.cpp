/*
 * Builds and opens the news dialogs, one at a time. The three Open methods follow the same course:
 * turn away an id asked for moments ago, load the picture if there is one, wait for the turn, then
 * begin, fill and open the dialog. They are coroutines and may overlap, so they settle their order
 * through popup and recentlyShown. Pictures are loaded before the turn, so a failed download
 * returns false without having opened or logged anything.
 */
#include "game/screens/online/NotificationMenu.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/graphics/textures/Texture.h"
#include "engine/http/OpenLink.h"
#include "engine/log/Log.h"
#include "game/screens/online/Analytics.h"
#include "game/screens/online/Online.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/dialogs/Dialog.h"

COMPONENT(NotificationMenu)

namespace {
constexpr float widest = 650;  // canvas units
constexpr double recent = 15;  // seconds

void AddPicture(Dialog& dialog, const std::shared_ptr<Texture>& picture) {
    const Vector2 size(picture->width(), picture->height());
    // Shrinks but never enlarges: 1300 by 800 becomes 650 by 400, while 400 by 300 stays as it is.
    const Vector2 shown = size * std::min(1.0f, widest / size.x);
    ImageElement& image = Make::Image(Make::Area(dialog.list(), shown), Sprite::Box(Look::tileRadius), Look::White(1));
    image.texture = picture;
    image.rect().Pin(Corner::centre, {0, 0}, shown);
    Make::Space(dialog.list(), Look::gap);
}

void AddNotes(Dialog& dialog, const std::string& text) {
    dialog.AddText(text, Look::body).align = TextElement::Align::Left;
}

// Closing is always possible; the main choice is told to the makers before it acts.
void AddAnswers(Dialog& dialog, const NotificationMenu::News& news, const Caption& text, const std::string& action,
                const std::function<void()>& act = {}) {
    RectTransform& answers = Make::Answers(dialog.sheet());
    dialog.AddAnswer(answers, Loc::Close, Make::Plain, CloseMode::Current, {});
    // Captures copies, because the references passed in are gone by the time the button is
    // pressed.
    dialog.AddAnswer(answers, text, Make::Main, CloseMode::Current, [=] {
        if (act) act();
        NotificationAnalytics::LogPopupAction(action, news.id, news.pushNotif);
    });
}
}

Task<bool> NotificationMenu::OpenVideo(News news, std::string imageUrl, std::string link) {
    if (WasShownRecently(news.id)) co_return true;
    const auto thumbnail = co_await LoadRemoteImage(imageUrl);
    if (!thumbnail) co_return false;
    // Nothing waits between here and Open, so no other popup can slip in once the turn has come.
    co_await Turn();
    Dialog& dialog = Begin(news, "video");
    AddPicture(dialog, thumbnail);
    AddAnswers(dialog, news, Loc::Watch_Video, "view_video", [link] { OpenLink(link); });
    dialog.Open();
    co_return true;
}

Task<bool> NotificationMenu::OpenUpdate(News news, std::string notes, UpdatePopupButton button) {
    if (WasShownRecently(news.id)) co_return true;
    co_await Turn();
    Dialog& dialog = Begin(news, "update");
    AddNotes(dialog, notes);
    if (button == UpdatePopupButton::Play) AddAnswers(dialog, news, Loc::Play, "play");
    else AddAnswers(dialog, news, Loc::Update, "update");
    dialog.Open();
    co_return true;
}

Task<bool> NotificationMenu::OpenPeak(News news, std::string text, std::string imageUrl) {
    if (WasShownRecently(news.id)) co_return true;
    std::shared_ptr<Texture> picture;
    // An empty address is no failure and goes on without a picture; only an address that can't be
    // loaded returns false.
    if (!imageUrl.empty()) {
        picture = co_await LoadRemoteImage(imageUrl);
        if (!picture) co_return false;
    }
    co_await Turn();
    Dialog& dialog = Begin(news, "peak");
    if (picture) AddPicture(dialog, picture);
    AddNotes(dialog, text);
    dialog.AddAnswer(dialog.sheet(), Loc::Close, Make::Plain, CloseMode::Current, {});
    dialog.Open();
    co_return true;
}

// Asking also records: the id is noted before its picture loads, so a second request in the
// meantime is turned away too. An id noted at 100 seconds is turned away at 110 and let through
// again at 115.
bool NotificationMenu::WasShownRecently(int id) {
    const double now = Clock::unscaledTime;
    for (const Shown& shown : recentlyShown)
        if (shown.id == id && now - shown.time < recent) return true;
    recentlyShown.push_back({id, now});
    return false;
}

Task<> NotificationMenu::Turn() {
    while (popup) co_await NextFrame();
}

Dialog& NotificationMenu::Begin(const News& news, const std::string& type) {
    NotificationAnalytics::LogPopupShown(type, news.id, news.pushNotif);
    Dialog& dialog = Dialog::New("News");
    dialog.AddText(news.title, Look::title);
    // From here on the others wait in Turn.
    popup = dialog;
    return dialog;
}

Task<std::shared_ptr<Texture>> NotificationMenu::LoadRemoteImage(std::string url) {
    const HttpAnswer answer = co_await Online::Get(url);
    std::string problem = answer.problem;
    std::shared_ptr<Texture> picture;
    if (answer.arrived) {
        // Decoding can take longer than a frame, so it leaves the main thread.
        co_await WorkerThread();
        try {
            picture = std::make_shared<Texture>(Image::Decode(answer.text));
        } catch (const std::exception& error) { problem = error.what(); }
        // Reached after a failed decode as well, since the catch block ends before it. The callers
        // build dialogs right after this and must be back on the main thread.
        co_await MainThread();
    }
    if (!problem.empty()) Log::Error("No picture from '" + url + "'\n" + problem);
    co_return picture;
}
