/*
 * Draws the menu rows of separators and docking ports. A separator gets a force slider while
 * building and a plain figure elsewhere, and in the world a button that uses the part. A docking
 * port shows no force, only an undock button in the world.
 */
#include "game/ships/parts/Part.h"
#include "game/ships/parts/gear/DockingPort.h"
#include "game/ships/parts/mechanisms/DetachModule.h"
#include "game/ships/parts/menu/MenuRows.h"

void DetachModule::Draw(const std::vector<DetachModule*>& separators, PartMenu& menu) {
    const std::string label = Label(Loc::Detach_Force());
    const auto forceText = [this](float share) { return Units::ToForceString(detachForce * share); };
    // The slider reads its value from this module but writes to all merged ones, so they agree
    // after the first change.
    const auto setAll = [separators](float share) {
        for (DetachModule* separator : separators) separator->detachForcePercent = share;
    };
    // The text shows the force that results: a detachForce of 40 at a share of 0.5 is shown as 20.
    if (!isDockingPort && menu.type == PartMenu::Build)
        menu.DrawSlider({separators.begin(), separators.end()}, {.label = label,
                                                                 .step = 0.05f,
                                                                 .get = [this] { return detachForcePercent; },
                                                                 .set = setAll,
                                                                 .text = forceText});
    else if (!isDockingPort)
        menu.DrawStat(
            label, [this, forceText] { return forceText(detachForcePercent); }, HelpType::DetachForce);
    if (menu.type != PartMenu::World) return;

    menu.DrawSpace(10);
    if (!isDockingPort) return DrawUseButtons(menu, *object().GetAbove<Part>(true), Loc::Separate());
    // Undocking calls this module's Detach directly instead of activating the part, as the
    // separator's button does.
    const auto undock = [this] {
        PartEventHolder holder;
        Detach(holder);
    };
    // Evaluated while the menu is open, so the button follows the port's state. Without a
    // DockingPort it stays usable.
    const auto isDocked = [port = Ref(object().GetAbove<Part>(true)->GetModule<DockingPort>())] {
        return !port || port->isOccupied();
    };
    menu.DrawButton({separators.begin(), separators.end()},
                    {[] { return Loc::Undock().ToString(); }, undock, isDocked});
}
