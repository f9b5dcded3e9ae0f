/*
 * Shows the name of the current target in a panel of the HUD, with a key that clears it. DrawMenu
 * does the work: it hides the panel without a target, picks one of four places depending on the
 * burn and the canvas height, and composes the text. The key only tells Navigation; the panel goes
 * when DrawMenu is next called with no target.
 */
#include "game/screens/flight/targets/TransferWindowMenu.h"

#include "engine/canvas/Canvas.h"
#include "game/screens/flight/HudPlaces.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/Navigation.h"
#include "game/tools/localisation/Loc.h"

COMPONENT(TransferWindowMenu)

TransferWindowMenu& TransferWindowMenu::AddTo(RectTransform& hud) {
    RectTransform& panel = Make::Panel(hud, HudPlaces::target.landscape, HudPlaces::target.portrait);
    panel.object().name = "Target";
    TransferWindowMenu& made = panel.object().Add<TransferWindowMenu>();
    made.infoText_Big = Make::Text(panel, "");
    // The margin of Look::touch on the right is the width of the close key, so a long name ends
    // before it.
    made.infoText_Big->rect().Fill(26, 0, Look::touch, 0);
    made.infoText_Big->wrap = false;
    made.infoText_Big->shrinks = made.infoText_Big->endInDots = true;
    UIButton& cancel = Make::Key(panel, "close");
    cancel.object().name = "Cancel Target";
    cancel.rect().SetAnchors({1, 0}, {1, 1});
    cancel.rect().SetPivot(Corner::right);
    cancel.rect().SetSizeDelta({Look::touch, 0});
    cancel.rect().SetAnchoredPosition({0, 0});
    cancel.onClick.Add([] { Navigation::main->SetTarget(nullptr); });
    panel.object().SetActive(false);
    return made;
}

void TransferWindowMenu::SetShown(bool on) { object().SetActive(on); }

// Called every frame, so it lays out anew only when the place changes. Places are compared by
// address: they must outlive this menu, and a temporary copy would not do.
void TransferWindowMenu::PutAt(const HudPlace& place) {
    if (std::exchange(standsAt, &place) != &place) HudPlaces::Put(*object().Get<RectTransform>(), place);
}

void TransferWindowMenu::DrawMenu(const ISelectable* target, Burn burn) {
    SetShown(target);
    if (!target) return;
    const bool isBelow = burn == Burn::Above;
    const bool hasOneLine =
        burn != Burn::None && object().GetAbove<Canvas>(true)->rect().height() < HudPlaces::lowestWithTwoLines;
    if (hasOneLine) PutAt(isBelow ? HudPlaces::targetLineBelowBurn : HudPlaces::targetLine);
    else PutAt(isBelow ? HudPlaces::targetBelowBurn : HudPlaces::target);

    // Names that were given can be long: they have a line of their own where there is room.
    const auto* planet = dynamic_cast<const Planet*>(target);
    // Stays empty for planets and for targets without a name of their own; those follow the
    // caption on the same line. A given name starts a new line, unless there is room for one only.
    const std::string given = planet ? "" : target->CustomName();
    const std::string name = planet ? planet->GetColouredName() : given.empty() ? target->DisplayName() : given;
    infoText_Big->text = Loc::Target().ToString() + (given.empty() || hasOneLine ? ": " : ":\n") + name;
    infoText_Big->size = hasOneLine ? Look::second : Look::body;
}
