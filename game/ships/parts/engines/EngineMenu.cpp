/*
 * Fills the part menu of liquid-fuel engines: figures and the engine type in each menu, a switch
 * in the world menu only, and the throttle limit in every menu but the description.
 */
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/menu/MenuRows.h"

void EngineModule::Draw(const std::vector<EngineModule*>& engines, PartMenu& menu) {
    menu.DrawStat(
        Label(Loc::Thrust()), [this] { return Units::ToMassString(thrust, false); }, HelpType::Thrust);
    DrawEfficiency(menu, [this] { return efficiency_Isp; });
    // Consumption at full throttle is thrust over efficiency_Isp, scaled by the limit: 100 / 220
    // at a limit of 0.5 is about 0.23 tonnes a second.
    menu.DrawStat(
        Label(Loc::Consumption()),
        [this] { return Units::ToMassString(thrust * throttleLimit / efficiency_Isp, false) + "/s"; },
        HelpType::FuelConsumption);
    menu.DrawStat(
        Label(Loc::Engine_Type()), [this]() -> std::string { return vacuum ? Loc::Vacuum() : Loc::Sea_Level(); },
        HelpType::EngineType);
    if (menu.type == PartMenu::Description) return;

    menu.DrawSpace(10);
    const auto switchAll = [engines](bool on) {
        for (EngineModule* engine : engines) engine->SetEngineOn(on);
    };
    if (menu.type == PartMenu::World)
        menu.DrawCheckbox({engines.begin(), engines.end()},
                          {Label(Loc::Engine_On()), [this] { return engineOn; }, switchAll});
    DrawThrottleLimit(menu, engines);
}
