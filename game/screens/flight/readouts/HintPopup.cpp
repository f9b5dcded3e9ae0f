/*
 * Builds a card with an arrow that points at a control, and shows it while it is wanted, no other
 * popup is open and a free place can be found. OnFrame decides this anew each frame and leaves the
 * search to FindRoom. The component sits on the HUD and not on the holder it hides, so it goes on
 * running while the hint is out of sight. Initialize has to come before MarkAsCompleteAndClose,
 * which stores the hint under the id given there.
 */
#include "game/screens/flight/readouts/HintPopup.h"

#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/ui/FreePlace.h"
#include "game/tools/ui/MakeParts.h"
#include "game/tools/ui/screens/PopupManager.h"

COMPONENT(HintPopup)

namespace {
constexpr Vector2 cardSize(360, 108);  // higher for more than three lines

// What stands above its control leans to one side, away from the screen's edge.
struct Side {
    ArrowPopup::ArrowDirection direction;
    float lean;
};
// In the order in which FindRoom tries them.
constexpr Side aboveOrBeside[] = {{ArrowPopup::ArrowDirection::Up, 0.3f},
                                  {ArrowPopup::ArrowDirection::Up, -0.3f},
                                  {ArrowPopup::ArrowDirection::Left, 0}};

// The position is updated at once, so the card can be measured in its new place straight away.
void Put(ArrowPopup& popup, const Side& side) {
    popup.arrowDirection = side.direction;
    popup.menuPivotOffset.x = side.lean;
    popup.UpdatePosition();
}
}

HintPopup& HintPopup::AddTo(RectTransform& hud, const Caption& text, RectTransform& control,
                            ArrowPopup::ArrowDirection side) {
    RectTransform& area = Make::Area(hud);
    RectTransform& arrow = Make::Image(area, Sprite::Box(4), Look::sky).rect();
    arrow.Pin(Corner::centre, {0, 0}, {26, 26});
    // A square on its corner; the half that sticks out from the card is the arrow's tip.
    arrow.transform().SetLocalRotation(FromEuler({0, 0, 45}));
    RectTransform& card = Make::Panel(area, {Corner::centre, {0, 0}, cardSize});
    Column& words = Make::InColumn(card);
    // The icon ends at 21 + 44 = 65, so the words start 19 to the right of it.
    words.padding = {84, Look::gap, 20, Look::gap};
    words.childAlignment = Corner::left;
    FitToContent& height = card.object().Add<FitToContent>();
    // Only the height follows the text, and it doesn't fall below the card's usual size.
    height.width = false;
    height.least = cardSize;
    RectTransform& icon = Make::Icon(card, "info", 44).rect();
    icon.Pin(Corner::left, {21, 0}, {44, 44});
    icon.object().Get<ImageElement>()->colour = Look::sky;
    // Keeps the column from laying out the icon as a line of text, so it stays where it is pinned.
    icon.object().Add<LayoutItem>().ignored = true;
    Make::Text(card, text, Look::small);
    ArrowPopup& popup = area.object().Add<ArrowPopup>([&](ArrowPopup& popup) {
        popup.arrow = arrow;
        popup.menu = card;
        popup.trackedObject = MakeParts::AddFree(control, "Middle");  // wherever the control is pinned
        popup.arrowDirection = side;
        popup.space = Look::gap;
    });
    // Only a hint above its control needs the lean; other sides keep the popup's own offset.
    if (side == ArrowPopup::ArrowDirection::Up) Put(popup, aboveOrBeside[0]);
    area.object().SetActive(false);
    HintPopup& hint = hud.object().Add<HintPopup>();
    hint.holder = area.object();
    hint.card = card;
    hint.popup = popup;
    return hint;
}

void HintPopup::Initialize(const std::string& id) {
    hintId = id;
    hasBeenShown = StorageRoots::NotificationExists(id, NotificationScope::Global);
}

// The holder goes on following its control while its pieces are hidden.
void HintPopup::OnFrame() {
    // Hiding the holder also ends the search for room, as there is nothing to measure then.
    holder->SetActive(isWanted && !PopupManager::IsAnyOpen());
    if (!holder->activeSelf()) return;
    const bool hasRoom = FindRoom();
    for (SceneObject* piece : holder->children()) piece->SetActive(hasRoom);
}

// It stays where it is until something comes in its way.
bool HintPopup::FindRoom() {
    // The card itself is left out, or it would always stand in its own way.
    const std::vector<Rect> panels = FreePlace::Panels(object(), &card->object());
    const Rect screen = holder->Get<RectTransform>()->WorldRect();
    // Reads the card's place at each call, so the same test serves after every move.
    const auto isFree = [&] {
        return screen.Encloses(card->WorldRect()) && FreePlace::IsFree(card->WorldRect(), panels);
    };
    if (isFree()) return true;
    // A hint set to this side is never moved, only hidden until its place is free.
    if (popup->arrowDirection == ArrowPopup::ArrowDirection::Right) return false;
    for (const Side& side : aboveOrBeside) {
        Put(*popup, side);
        if (isFree()) return true;
    }
    // The popup is left on the last side tried, and the next frame tests that one first.
    return false;
}

// Closes at once instead of waiting for OnFrame, and stores the id so that Initialize finds the
// hint as shown next time.
void HintPopup::MarkAsCompleteAndClose() {
    isWanted = false;
    holder->SetActive(false);
    hasBeenShown = true;
    StorageRoots::MarkNotificationShown(hintId, NotificationScope::Global);
}
