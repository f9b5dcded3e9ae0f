/*
 * Takes finished burns out of the active player's plan, and tells the map where a node lies from
 * the location cached in it. Without a player or a plan there is nothing to do.
 */
#include "game/map/burns/MapManeuvers.h"

#include "game/flight/controls/PlayerController.h"
#include "game/flight/controls/StabilizationMenu.h"
#include "game/planning/Maneuvers.h"
#include "game/world/Player.h"

// Whoever held its direction only stays upright from then on.
void MapManeuvers::RunUpdate() {
    Player* player = PlayerController::ActivePlayer();
    Maneuvers* plan = player ? player->GetManeuvers() : nullptr;
    if (!plan) return;
    for (const auto& node : plan->maneuvers) {
        if (!node->cachedBurn.finished) continue;
        plan->RemoveNode(*node);
        if (player->inputs && player->inputs->sas_Mode == StabilizationMode::Maneuver && StabilizationMenu::main)
            StabilizationMenu::main->SetSAS_Mode(StabilizationMode::Stabilize, false);
        // Removing a node changes the list being walked, so the loop must not go on. A second
        // finished node waits for the next frame.
        return;
    }
}

MapFocusManager::Focus MapManeuvers::GetMapFocusPosition(const ManeuverNode& node) {
    return {node.cachedLocation.planet, node.cachedLocation.pos};
}
