/*
 * Shows one message at a time in a pill that fades in, stays and fades out. AddTo builds it and
 * makes it the scene's main line; the static ShowMsg writes into that one and restarts its time.
 * From then on OnLateFrame folds the text to the room there is, moves the pill clear of panels or
 * menus and samples the animation, until its length has passed and the pill is hidden. Folding
 * comes before placing, because the place depends on the pill's size.
 */
#include "game/tools/ui/MsgDrawer.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/CanvasGroup.h"
#include "engine/frame/Clock.h"
#include "engine/input/Input.h"
#include "game/tools/ui/FreePlace.h"
#include "game/tools/ui/ListSheet.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/screens/ScreenManager.h"
#include "game/tools/ui/screens/SteersBehindScreen.h"

COMPONENT(MsgDrawer)

namespace {
constexpr float sides = 30, widest = 740;  // of a line: beyond are the panels at both sides of the screen

// Null without a manager or an open screen, and also for screens with a SteersBehindScreen: under
// those, messages are placed as if no menu were open.
const MenuScreen* MenuAbove() {
    const MenuScreen* screen = ScreenManager::main ? ScreenManager::main->currentScreen.get() : nullptr;
    return screen && !screen->object().Get<SteersBehindScreen>() ? screen : nullptr;
}

const ListSheet* ListAbove() {
    const MenuScreen* screen = MenuAbove();
    return screen ? screen->object().GetBelow<ListSheet>() : nullptr;
}

// Of a line, where the screen is narrow or the message stands off its middle
float RoomFor(const RectTransform& pill) {
    if (const ListSheet* list = ListAbove()) return std::min(widest, list->RoomForMessages().width - 2 * sides);
    const RectTransform& own = *pill.parent();
    // The pill is centred on its place, so the nearer edge limits both halves. On a canvas 1000
    // wide, a place 200 off the middle has 300 to that edge, and the text gets twice what margin
    // and sides leave of it.
    const float toEdge = own.parent()->width() / 2 - std::abs(own.localPosition().x);
    return std::min(widest, 2 * (toEdge - Look::margin - sides));
}

Clip FadeInAndOut(double fadeIn, double length, double fadeOut) {
    Clip clip;
    clip.opacities = {{"", {{0, 0}, {fadeIn, 1}, {length - fadeOut, 1}, {length, 0}}}};
    return clip;
}

// The scene's own place lies clear of panels that stay, but not of those that open, grow or are moved.
void KeepOffPanels(RectTransform& pill) {
    // Back to its own place first, so that each search starts there and not where the last one
    // ended. Otherwise the pill wouldn't return once a panel is gone.
    pill.SetAnchoredPosition({0, 0});
    const RectTransform& canvas = *pill.parent()->parent();
    const Rect wanted = pill.WorldRect();
    // The search runs in world units, so the gap is multiplied by this and the found shift divided
    // by it. Fold has given the pill a width before, so this doesn't divide by zero.
    const float pixels = wanted.width / pill.width();  // to a canvas unit
    const Rect place = FreePlace::Near(wanted, FreePlace::Panels(canvas.object(), &pill.object()), canvas.WorldRect(),
                                       Look::gap * pixels);
    pill.SetAnchoredPosition(Vector2(place.x - wanted.x, place.y - wanted.y) / pixels);
}

// Over lists, messages stand at the right of their titles; over all other menus as in flight, whichever place of its
// own the scene has.
void KeepOffMenus(RectTransform& pill) {
    if (!MenuAbove()) return KeepOffPanels(pill);
    const RectTransform& own = *pill.parent();
    const float fromTop = own.parent()->rect().top() - own.localPosition().y;
    // Takes a point of the canvas, counted from its middle and down from its top, and turns it
    // into an offset from the scene's own place. If that lies 100 below the top, a wanted 140 puts
    // the pill 40 lower.
    const auto put = [&](float across, float below) {
        pill.SetAnchoredPosition({across - own.localPosition().x, fromTop - below});
    };
    const ListSheet* list = ListAbove();
    if (!list) return put(0, Screen::IsPortrait() ? MsgDrawer::belowTopUpright : MsgDrawer::belowTop);
    const Vector2 sheet = list->object().Get<RectTransform>()->size();
    const Rect room = list->RoomForMessages();
    // The room is measured within the sheet, which stands in the middle of the canvas. With a
    // sheet of 1000, a room ending at 960 and a pill of 300, the pill's middle comes to 310 and
    // its right end to 460, just where the room ends. A pill higher than the room starts at its
    // top and extends below.
    put(room.right() - (sheet.x + pill.width()) / 2,
        (own.parent()->height() - sheet.y) / 2 + room.y + std::max(0.f, (room.height - pill.height()) / 2));
}
}

MsgDrawer& MsgDrawer::AddTo(RectTransform& canvas, const Place& landscape, const Place& portrait) {
    RectTransform& area = Make::Area(canvas);
    area.object().name = "Messages";
    ScreenModePlace::AddTo(area, landscape, portrait);
    RectTransform& pill = Make::Image(area, Sprite::Disc(), Look::glass).rect();
    pill.object().Get<ImageElement>()->showsBlur = true;
    pill.Pin(Corner::top, {0, 0}, {0, 0});
    pill.object().Add<CanvasGroup>();
    pill.object().Add<FitToContent>().width = false;
    Make::InColumn(pill).padding = {sides, 9, sides, 9};
    TextElement& text = Make::Text(pill, "");
    text.align = TextElement::Align::Centre;

    MsgDrawer& line = area.object().Add<MsgDrawer>();
    line.text = text;
    line.pill = pill;
    line.msgAnimation = FadeInAndOut(0.15, 2.55, 0.4);
    line.msgAnimationBig = FadeInAndOut(0.05, 1, 0.2);
    line.msgAnimationBig.scales = {{"", {{0, Double3::one * 1.15}, {0.3, Double3::one}}}};
    main = line;
    // Hide works on main, so main has to be set first.
    Hide();
    return line;
}

void MsgDrawer::ShowMsg(const std::string& text, bool big) {
    // Listeners hear every message, also empty ones and those of scenes without a line.
    onShow(text, big);
    if (!main) return;
    if (text.empty()) return Hide();
    main->text->text = text;
    main->text->size = big ? Look::big : Look::body;
    main->isBig = big;
    main->startTime = Clock::unscaledTime;
    // Only the big animation sets a scale. A normal message that cuts it short would otherwise
    // stay enlarged.
    main->pill->transform().SetLocalScale(Double3::one);
    main->width = main->text->PreferredWidth();
    main->pill->object().SetActive(true);
    // Folds, places and fades at once, so the new text isn't seen for a frame in the old shape.
    // The pill must be active by now, or this returns early.
    main->OnLateFrame();
}

// A menu that opens leaves less room, or more.
void MsgDrawer::Fold() {
    const float room = RoomFor(*pill);
    const bool isFolded = width > room && !isBig;
    // Text of 1000 in a room of 740 gets 560, for two lines with some slack for word ends; text of
    // 1500 is held to 740. Unfolded text gets 1 to spare so that it doesn't wrap.
    pill->SetWidth((isFolded ? std::min(width * 0.56f, room) : width + 1) + 2 * sides);  // lines about as long
    const bool hasLines = isFolded || text->text.find('\n') != std::string::npos;  // round ends would cut their corners
    pill->object().Get<ImageElement>()->sprite = hasLines ? Sprite::Box(Look::sheetRadius) : Sprite::Disc();
}

void MsgDrawer::Hide() {
    if (main) main->pill->object().SetActive(false);
}

bool MsgDrawer::IsFree() { return !main || !main->pill->object().activeSelf(); }

void MsgDrawer::OnLateFrame() {
    if (!pill->object().activeSelf()) return;
    Fold();
    KeepOffMenus(*pill);
    const Clip& animation = isBig ? msgAnimationBig : msgAnimation;
    const double time = Clock::unscaledTime - startTime;
    time < animation.length() ? animation.Sample(pill->object(), time) : Hide();
}
