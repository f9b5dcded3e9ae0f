/*
 * Builds rows shared by several modules. Their texts and actions are callbacks, so they run while
 * the menu is open, not when it is drawn.
 */
#include "game/ships/parts/menu/MenuRows.h"

#include "game/ships/parts/Part.h"
#include "game/ships/rockets/Rocket.h"

void DrawUseButtons(PartMenu& menu, Part& part, const std::string& text, std::function<bool()> enabled) {
    menu.DrawButton({}, {[text] { return text; }, [&part] { Part::ActivatePart(part); }, enabled});

    const Rocket* rocket = part.object().GetAbove<Rocket>(true);
    if (!rocket) return;
    const std::size_t size = rocket->GetSymmetryGroup(part).size();
    if (size < 2) return;
    const std::string forAll = text + " (" + std::to_string(size) + "x)";
    // The group is looked up again at the click, so parts lost since are not used; the count in
    // the label, such as "(4x)", stays as drawn.
    menu.DrawButton({}, {[forAll] { return forAll; },
                         [rocket, &part] { Part::ActivateParts(rocket->GetSymmetryGroup(part)); }, enabled});
}

void DrawEfficiency(PartMenu& menu, std::function<float()> specificImpulse) {
    menu.DrawStat(
        Loc::Efficiency().ToString() + " (ISP):",
        [specificImpulse] { return Units::ToSecondsString(specificImpulse()); }, HelpType::Isp);
}
