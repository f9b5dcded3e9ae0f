#include "game/screens/flight/targets/TransferWindowMenu.h"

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
    made.infoText_Big->rect().Fill(26, 0, Look::touch, 0);
    made.infoText_Big->wrap = false;
    made.infoText_Big->shrinks = made.infoText_Big->endInDots = true;
    UIButton& cancel = Make::Key(panel, "close");
    cancel.object().name = "Cancel Target";
    cancel.rect().Pin(Corner::right, {0, 0}, {Look::touch, Look::touch});
    cancel.onClick.Add([] { Navigation::main->SetTarget(nullptr); });
    panel.object().SetActive(false);
    return made;
}

void TransferWindowMenu::SetShown(bool on) {
    if (object().activeSelf() != on) object().SetActive(on);
}

// Names that were given can be long: they have a line of their own.
std::string TransferWindowMenu::NameOf(const ISelectable& target) {
    if (const auto* planet = dynamic_cast<const Planet*>(&target)) return planet->GetColouredName();
    const std::string name = target.CustomName();
    return name.empty() ? target.DisplayName() : "\n" + name;
}

void TransferWindowMenu::DrawMenu(const ISelectable* target, bool isBelowBurn) {
    SetShown(target);
    if (std::exchange(standsBelow, isBelowBurn) != isBelowBurn)
        HudPlaces::Put(*object().Get<RectTransform>(), isBelowBurn ? HudPlaces::targetBelowBurn : HudPlaces::target);
    if (target) infoText_Big->text = Loc::Target().ToString() + ": " + NameOf(*target);
}
