/*
 * Draws a tank's rows in the part menu: its full load in the description, a slider for the fill
 * while building, and the present fill in the world. There, fuels that can be transferred also get
 * a button, whose text and action both go through the fuel model of the rocket the player
 * controls. That model holds the chosen ends of a transfer, so the text is worked out from it at
 * each call and nothing about the transfer is kept here.
 */
#include "game/ships/parts/fuel/ResourceManager.h"
#include "game/ships/parts/fuel/ResourceModule.h"
#include "game/ships/parts/menu/MenuRows.h"
#include "game/ships/parts/menu/PartSelection.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/Rocket.h"

namespace {
std::string NameOf(ResourceType fuel) {
    switch (fuel) {
        case ResourceType::Liquid_Fuel: return Loc::Liquid_Fuel();
        case ResourceType::Solid_Fuel: return Loc::Solid_Fuel();
        case ResourceType::RCS_Fuel: return Loc::RCS_Fuel();
    }
    // Reached only with a value outside the enum.
    return "";
}

// Null while the player controls no rocket, or one without a resource manager; both callers check
// for it.
FlowModel* PlayersFuel() {
    const Rocket* rocket = PlayerController::ActiveRocket();
    return rocket && rocket->resourceManager ? rocket->resourceManager->liquidFuelFlowModel.get() : nullptr;
}

// With one end chosen in a liquid fuel group, tanks of that group offer to cancel, other liquid
// tanks offer the way in, and an RCS tank offers to start with itself.
std::string TransferText(const ResourceModule& tank) {
    const FlowModel* fuel = PlayersFuel();
    if (!fuel) return "";
    const auto& ends = fuel->fuelTransfers();
    // Two ends mean a transfer is set up, so every tank offers to stop it, whichever group it
    // belongs to.
    if (ends.size() > 1) return Loc::Stop_Fuel_Transfer();
    if (ends.empty() || ends.front().group->resourceType != tank.resourceType) return Loc::Transfer_Fuel_Out();
    return ends.front().group == fuel->GroupOf(tank) ? Loc::Cancel_Fuel_Transfer() : Loc::Transfer_Fuel_In();
}

// With one end chosen, the menu makes room for picking the other.
void ToggleTransfer(const ResourceModule& tank) {
    FlowModel* fuel = PlayersFuel();
    if (!fuel) return;
    fuel->ToggleFuelTransfer(tank);
    // Runs with one end chosen and also with none left after a cancel. With two, the selection
    // stays as it is.
    if (PartSelection::main && fuel->fuelTransfers().size() != 2) PartSelection::main->Toggle(tank.part, false);
}
}

void ResourceModule::Draw(const std::vector<ResourceModule*>& tanks, PartMenu& menu) {
    const std::string label = Label(NameOf(resourceType));
    const float capacity = float(MaxResourceAmount());
    const auto massText = [capacity](float fill) { return Units::ToMassString(capacity * fill, true); };
    // Holds its own copy of the list, so it still works if the menu calls it after Draw has
    // returned.
    const auto fillAll = [tanks](float fill) {
        for (ResourceModule* tank : tanks) tank->SetResourcePercent(fill);
    };
    switch (menu.type) {
        case PartMenu::Description:
            menu.DrawStat(
                label, [massText] { return massText(1); }, HelpType::None);
            break;
        case PartMenu::Build:
            menu.DrawSlider({tanks.begin(), tanks.end()}, {.label = label,
                                                           .step = 0.05f,
                                                           .get = [this] { return float(resourcePercent); },
                                                           .set = fillAll,
                                                           .text = massText});
            break;
        case PartMenu::World:
            menu.DrawStat(
                label, [this] { return FillText(MaxResourceAmount(), resourcePercent); }, HelpType::None);
            if (!FlowModel::CanTransfer(resourceType)) break;
            menu.DrawSpace(10);
            menu.DrawButton({}, {[this] { return TransferText(*this); }, [this] { ToggleTransfer(*this); }, {}, true});
            break;
    }
}
