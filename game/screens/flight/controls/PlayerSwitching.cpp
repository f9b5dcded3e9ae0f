/*
 * Hands control from the flown craft to another. The next and previous keys gather the loaded
 * craft and astronauts nearby into a ring sorted by id and step one place through it, wrapping at
 * the ends. Callers that already know the craft go straight to the handover. Each way ends in
 * GoOverTo, which resets the free camera's view mode before PlayerController takes over.
 */
#include "game/screens/flight/controls/PlayerSwitching.h"

#include <algorithm>

#include "game/screens/flight/GameManager.h"
#include "game/screens/flight/cameras/FreeCameraDebug.h"
#include "game/screens/flight/cameras/WorldCameraController.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/Rocket.h"
#include "game/tools/audio/MusicPlayer.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"

namespace {
constexpr double nearby = 2000;        // metres
constexpr float smoothSwitch = 0.25f;  // seconds

double Distance(const Player& one, const Player& other) {
    return Double3::Distance(one.location->GetSolarSystemPosition(), other.location->GetSolarSystemPosition());
}

// Whoever can be flown or walks around here, in the order in which they came
std::vector<Player*> RingAround(const Player& flown) {
    std::vector<Player*> ring;
    for (Astronaut_EVA* astronaut : WorldSimulation::main->astronauts()) ring.push_back(astronaut);
    for (Rocket* rocket : WorldSimulation::main->rockets()) ring.push_back(rocket);
    // The flown player is exempt from these tests, so an unloaded or debris craft still finds its
    // own place in the ring.
    std::erase_if(ring, [&](const Player* one) {
        return one != &flown &&
               (one->Kind() == PlayerType::Debri || !one->IsLoaded() || Distance(*one, flown) > nearby);
    });
    // Sorting by id keeps the order the same between presses, so repeated steps visit each craft
    // in turn.
    std::ranges::sort(ring, {}, [](const Player* one) { return one->id(); });
    return ring;
}

void GoOverTo(Player& next, float smoothTime) {
    FreeCameraDebug::ResetViewMode();
    PlayerController::GoOverTo(next, smoothTime);
}

// Who looks at a flag goes to whoever stands nearest to it.
void SwitchPlayer(bool previous) {
    const Player* flown = PlayerController::ActivePlayer();
    if (!flown) return;
    const std::vector<Player*> ring = RingAround(*flown);
    const auto here = std::ranges::find(ring, flown);
    const bool isInRing = here != ring.end();
    if (ring.size() == std::size_t(isInRing)) return MsgDrawer::ShowMsg(Loc::No_Nearby_Players_To_Control());
    // Going back adds size - 1 instead of subtracting, as the index is unsigned. In a ring of
    // three with the flown one at 2, next gives 3 % 3 = 0 and previous gives 4 % 3 = 1.
    const std::size_t ahead = std::size_t(here - ring.begin()) + (previous ? ring.size() - 1 : 1);
    Player& next = isInRing ? *ring[ahead % ring.size()]
                            : **std::ranges::min_element(ring, {}, [&](auto* one) { return Distance(*one, *flown); });
    GoOverTo(next, 0);
    MsgDrawer::ShowMsg(Loc::Now_Controlling_Craft().Inject(next.GetCustomOrDisplayName(), "name"));
}
}

void PlayerSwitching::ToNext() { SwitchPlayer(false); }
void PlayerSwitching::ToPrevious() { SwitchPlayer(true); }
void PlayerSwitching::ToNearby(Player& next) { GoOverTo(next, smoothSwitch); }

void PlayerSwitching::ToFar(Player& next) {
    GoOverTo(next, 0);
    GameManager::main->gameCamerasManager->FixCameraRotation();
    MusicPlayer::StopMusic();
}
