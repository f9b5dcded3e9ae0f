// To whom the player changes: the best piece of a rocket that came apart, or the next one nearby.
#include <algorithm>
#include <numeric>

#include "game/astronauts/Astronaut_EVA.h"
#include "game/localisation/Loc.h"
#include "game/parts/fuel/ResourceModule.h"
#include "game/planning/ManeuverSave.h"
#include "game/planning/Navigation.h"
#include "game/rockets/Rocket.h"
#include "game/ui/MsgDrawer.h"
#include "game/world/PlayerController.h"
#include "game/world/PlayerInputs.h"
#include "game/world/WorldSimulation.h"

namespace {
constexpr double nearby = 2000;  // metres

// The plain mean over all tanks, not weighted by size. No tanks count as empty, so a rocket with
// control but no tanks is still worth 1, more than one without control.
double AverageFill(const Rocket& rocket) {
    const auto tanks = rocket.GetModules<ResourceModule>();
    if (tanks.empty()) return 0;
    const auto add = [](double sum, const ResourceModule* tank) { return sum + tank->resourcePercent; };
    return std::accumulate(tanks.begin(), tanks.end(), 0.0, add) / double(tanks.size());
}

// Control first, then fuel.
double WorthFlying(const Rocket& rocket) { return rocket.hasControl ? 1 + AverageFill(rocket) : 0; }

// Measured between positions in the solar system, so the two may belong to different planets. One
// that isn't loaded is out of reach however near it is.
bool IsReachable(const Player& other, const Player& from) {
    const Double3 way = other.location->GetSolarSystemPosition() - from.location->GetSolarSystemPosition();
    return other.IsLoaded() && way.IsShorterThan(nearby);
}
}

// Null when an astronaut is flown, or nobody.
Rocket* PlayerController::ActiveRocket() { return dynamic_cast<Rocket*>(ActivePlayer()); }

void PlayerController::SetPlayerToBestControllable(const std::vector<Rocket*>& rockets) {
    // Of equals, the first one stays.
    Rocket* best = *std::max_element(rockets.begin(), rockets.end(), [](const Rocket* a, const Rocket* b) {
        return WorthFlying(*a) < WorthFlying(*b);
    });
    if (best == ActivePlayer()) return;
    Rocket* before = ActiveRocket();
    // Target and SAS mode are read before SetPlayer, because both are set again after it.
    ISelectable* target = Navigation::main ? Navigation::main->target.Value().get() : nullptr;
    const bool isTargetRelative = before && before->inputs->isTargetRelativeSAS;
    if (before) {
        // The plans must be copied before the old rocket's are emptied, or they would be lost. The
        // two are never the same rocket here, as the return above has seen to that.
        best->maneuvers.Load(before->maneuvers.Save());
        before->maneuvers.Load({});
        std::swap(best->throttle, before->throttle);  // one rocket until now: they differ in the thrusters' switch
    }
    SetPlayer(best);
    // The piece now flown may have been the target itself; it isn't made its own target.
    if (!target || target == best) return;
    Navigation::main->SetTarget(target);
    best->inputs->isTargetRelativeSAS = isTargetRelative;
}

void PlayerController::SwitchToNextPlayer(bool previous) {
    std::vector<Player*> all;
    for (Astronaut_EVA* astronaut : WorldSimulation::main->astronauts()) all.push_back(astronaut);
    for (Rocket* rocket : WorldSimulation::main->rockets()) all.push_back(rocket);
    if (all.size() == 1) return MsgDrawer::ShowMsg(Loc::No_Nearby_Players_To_Control());
    // From here on ActivePlayer is one of the list and so not null, which the loop below relies
    // on.
    if (std::find(all.begin(), all.end(), ActivePlayer()) == all.end()) return;

    std::vector<Player*> ring;
    for (Player* one : all)
        if (one == ActivePlayer() || IsReachable(*one, *ActivePlayer())) ring.push_back(one);
    // Sorting by id fixes the order of the ring whoever is flown, so repeated switching in one
    // direction passes through the same neighbours.
    std::sort(ring.begin(), ring.end(), [](const Player* a, const Player* b) { return a->id() < b->id(); });
    const std::size_t here = std::size_t(std::find(ring.begin(), ring.end(), ActivePlayer()) - ring.begin());
    // Wraps at both ends: with four in the ring, next from 3 is (3 + 1) % 4 = 0, and previous from
    // 0 is (0 + 3) % 4 = 3.
    Player& next = *ring[(here + (previous ? ring.size() - 1 : 1)) % ring.size()];
    SetPlayer(&next);
    MsgDrawer::ShowMsg(Loc::Now_Controlling_Craft().Inject(next.GetCustomOrDisplayName(), "name"));
}
