/*
 * Picks the piece of a broken rocket that the player flies on with, and hands the flight over to
 * it. The plan and the throttle move before the change of player, the navigation target and its
 * SAS setting after it. If the best piece is flown already, nothing is touched.
 */
#include "game/ships/rockets/BestPiece.h"

#include <algorithm>
#include <numeric>
#include <tuple>

#include "game/ships/parts/fuel/ResourceModule.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/players/PlayerInputs.h"
#include "game/ships/rockets/ControlModule.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/planning/ManeuverSave.h"
#include "game/space/planning/Navigation.h"

namespace {
// Every tank counts the same, whatever its size: 0.2 and 0.8 give 0.5. Without tanks it is 0,
// which avoids dividing by none.
double AverageFill(const Rocket& rocket) {
    const auto tanks = rocket.GetModules<ResourceModule>();
    if (tanks.empty()) return 0;
    const auto add = [](double sum, const ResourceModule* tank) { return sum + tank->resourcePercent; };
    return std::accumulate(tanks.begin(), tanks.end(), 0.0, add) / double(tanks.size());
}

bool HasHisSeat(const Rocket& rocket) {
    return std::ranges::any_of(rocket.GetModules<ControlModule>(), [](const ControlModule* module) {
        return module->controlFromHere && module->HasActiveControlModule();
    });
}

// People first, then the part that he flew from, then fuel.
auto WorthFlying(const Rocket& rocket) {
    // Tuples compare from the left: (2, false, 0.1) beats (1, true, 0.9). Fuel counts only with
    // control.
    return std::tuple(rocket.worth(), HasHisSeat(rocket), rocket.hasControl ? AverageFill(rocket) : 0);
}
}

// Needs at least one piece, as the result of max_element is read straight away.
void BestPiece::MakePlayer(const std::vector<Rocket*>& pieces) {
    // Of equals, the first one stays.
    Rocket* best = *std::max_element(pieces.begin(), pieces.end(), [](const Rocket* a, const Rocket* b) {
        return WorthFlying(*a) < WorthFlying(*b);
    });
    if (best == PlayerController::ActivePlayer()) return;
    Rocket* before = PlayerController::ActiveRocket();
    ISelectable* target = Navigation::main ? Navigation::main->target.Value().get() : nullptr;
    const bool isTargetRelative = before && before->inputs->isTargetRelativeSAS;
    if (before) {
        best->maneuvers.Load(before->maneuvers.Save());
        // Emptied only after the copy is made, so that one piece alone carries the plan.
        before->maneuvers.Load({});
        std::swap(best->throttle, before->throttle);  // one rocket until now: they differ in the thrusters' switch
    }
    PlayerController::SetPlayer(best);
    if (!target || target == best) return;
    Navigation::main->SetTarget(target);
    best->inputs->isTargetRelativeSAS = isTargetRelative;
}
