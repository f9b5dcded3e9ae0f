/*
 * Decides who is flown and softens the jump of the view between players. The choosing methods end
 * in SetPlayer, which replaces the shared reference and reports old and new to the GameManager. A
 * smooth change also leaves an offset, which RunUpdate_DampSwitchOffset shrinks call by call.
 */
#include "game/flight/controls/PlayerController.h"

#include <algorithm>
#include <numeric>

#include "engine/math/Motion.h"
#include "game/astronauts/Astronaut_EVA.h"
#include "game/flight/GameManager.h"
#include "game/flight/readouts/MsgDrawer.h"
#include "game/localisation/Loc.h"
#include "game/parts/fuel/ResourceModule.h"
#include "game/rockets/Rocket.h"
#include "game/time/TimewarpManager.h"
#include "game/world/WorldSimulation.h"
#include "game/world/WorldView.h"

namespace {
constexpr double nearby = 2000;  // metres

// Tanks count alike whatever their size: fills of 1 and 0.5 give 0.75. The early return avoids
// dividing by zero.
double AverageFill(const Rocket& rocket) {
    const auto tanks = rocket.GetModules<ResourceModule>();
    if (tanks.empty()) return 0;
    const auto add = [](double sum, const ResourceModule* tank) { return sum + tank->resourcePercent; };
    return std::accumulate(tanks.begin(), tanks.end(), 0.0, add) / double(tanks.size());
}

// Control first, then fuel.
double WorthFlying(const Rocket& rocket) { return rocket.hasControl ? 1 + AverageFill(rocket) : 0; }

bool IsReachable(const Player& other, const Player& from) {
    const Double3 way = other.location->GetSolarSystemPosition() - from.location->GetSolarSystemPosition();
    return other.IsLoaded() && way.IsShorterThan(nearby);
}
}

Rocket* PlayerController::ActiveRocket() { return dynamic_cast<Rocket*>(ActivePlayer()); }

void PlayerController::SetPlayer(Player* next) {
    // Read before the reference changes, since the GameManager is told of both.
    Player* before = player.get();
    player = next;
    if (GameManager::main) GameManager::main->OnPlayerChanged(before, next);
}

void PlayerController::SetPlayer_SmoothChange(Player& next, float smoothTime) {
    const Location& view = WorldView::main->viewLocation;
    // The gap between the old view and the next player, so that the view starts where it was and
    // glides over.
    SetOffset(view.pos - next.location->ToTargetRelative_Pos(view.surfaceRelative), smoothTime);
    SetPlayer(&next);
}

// The list must hold at least one rocket, as the result of the search is dereferenced.
void PlayerController::SetPlayerToBestControllable(const std::vector<Rocket*>& rockets) {
    // Of equals, the first one stays.
    Rocket* best = *std::max_element(rockets.begin(), rockets.end(), [](const Rocket* a, const Rocket* b) {
        return WorthFlying(*a) < WorthFlying(*b);
    });
    if (best != ActivePlayer()) SetPlayer(best);
}

void PlayerController::SwitchToNextPlayer(bool previous) {
    std::vector<Player*> all;
    for (Astronaut_EVA* astronaut : WorldSimulation::main->astronauts()) all.push_back(astronaut);
    for (Rocket* rocket : WorldSimulation::main->rockets()) all.push_back(rocket);
    if (all.size() == 1) return MsgDrawer::ShowMsg(Loc::No_Nearby_Players_To_Control());
    // Also covers nobody being flown, so the player can be dereferenced below.
    if (std::find(all.begin(), all.end(), ActivePlayer()) == all.end()) return;

    std::vector<Player*> ring;
    for (Player* one : all)
        if (one == ActivePlayer() || IsReachable(*one, *player)) ring.push_back(one);
    std::sort(ring.begin(), ring.end(), [](const Player* a, const Player* b) { return a->id() < b->id(); });
    const std::size_t here = std::size_t(std::find(ring.begin(), ring.end(), ActivePlayer()) - ring.begin());
    // Going back is ring.size() - 1 steps forward, which keeps the unsigned index from falling
    // below zero: in a ring of 3, from 0 back is (0 + 2) % 3 = 2. A ring of one gives the same
    // player again.
    Player& next = *ring[(here + (previous ? ring.size() - 1 : 1)) % ring.size()];
    SetPlayer(&next);
    MsgDrawer::ShowMsg(Loc::Now_Controlling().ToString() + " " + next.GetCustomOrDisplayName());
}

void PlayerController::SetOffset(const Vector3& offset, float dampingTime) {
    // Added, not set, so a switch in the middle of a glide keeps what is left of it.
    switchOffset += offset;
    switchSmoothTime = dampingTime;
}

void PlayerController::RunUpdate_DampSwitchOffset() {
    // Compares the squared length: the glide ends within 0.1 of the goal.
    if (glm::dot(switchOffset, switchOffset) <= 0.01f) return;
    for (int axis = 0; axis < 3; ++axis)
        switchOffset[axis] = SmoothDamp(switchOffset[axis], 0, switchOffsetVelocity[axis], switchSmoothTime,
                                        float(TimewarpManager::UnscaledGameDeltaTime()), 10000);
}
