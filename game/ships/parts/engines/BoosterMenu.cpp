/*
 * Draws a solid booster's rows in the part menu. Which ones appear depends on the menu: the full
 * fuel mass in a description, a fill slider while building, the present fill and the ignite button
 * in the world. The texts are lambdas, so they follow the values as these change.
 */
#include "game/ships/parts/engines/BoosterModule.h"
#include "game/ships/parts/menu/MenuRows.h"

// The numbers shown are this booster's own, while the slider fills all that are passed in.
void BoosterModule::Draw(const std::vector<BoosterModule*>& boosters, PartMenu& menu) {
    const std::string fuelLabel = Label(Loc::Solid_Fuel());
    const auto massText = [this](float fill) { return Units::ToMassString(float(FuelMass() * fill), true); };
    const bool inDescription = menu.type == PartMenu::Description, inWorld = menu.type == PartMenu::World;

    menu.DrawStat(
        Label(Loc::Thrust()), [this] { return Units::ToMassString(thrust, true); }, HelpType::Thrust);
    DrawEfficiency(menu, [this] { return efficiency_Isp; });
    if (inDescription)
        menu.DrawStat(
            fuelLabel, [massText] { return massText(1); }, HelpType::None);
    if (inWorld)
        menu.DrawStat(
            fuelLabel, [this] { return FillText(FuelMass(), fuelPercent); }, HelpType::None);
    // For a fuel mass of 10, half full and burning 0.1 a second, this gives 50.0s.
    menu.DrawStat(
        Label(Loc::Burn_Time()), [this] { return DecimalText(FuelMass() * fuelPercent / BurnRate(), 1) + "s"; },
        HelpType::None);

    // Holds its own copy of the list, as the slider can call it after Draw has returned.
    const auto fillAll = [boosters](float fill) {
        for (BoosterModule* booster : boosters) booster->SetResourcePercent(fill);
    };
    if (menu.type == PartMenu::Build)
        menu.DrawSlider({boosters.begin(), boosters.end()}, {.label = fuelLabel,
                                                             .step = 0.05f,
                                                             .get = [this] { return float(fuelPercent); },
                                                             .set = fillAll,
                                                             .text = massText});
    if (inWorld) {
        menu.DrawSpace(10);
        DrawUseButtons(menu, *part, Loc::Ignite(), [this] { return !boosterOn && fuelPercent > 0; });
    }
}
