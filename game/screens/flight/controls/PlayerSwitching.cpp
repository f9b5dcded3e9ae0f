#include "game/screens/flight/controls/PlayerSwitching.h"

#include <algorithm>

#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/Rocket.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"

namespace {
constexpr double nearby = 2000;  // metres

bool IsReachable(const Player& other, const Player& from) {
    const Double3 way = other.location->GetSolarSystemPosition() - from.location->GetSolarSystemPosition();
    return other.IsLoaded() && way.IsShorterThan(nearby);
}

void SwitchPlayer(bool previous) {
    const Player* flown = PlayerController::ActivePlayer();
    std::vector<Player*> all;
    for (Astronaut_EVA* astronaut : WorldSimulation::main->astronauts()) all.push_back(astronaut);
    for (Rocket* rocket : WorldSimulation::main->rockets()) all.push_back(rocket);
    if (std::find(all.begin(), all.end(), flown) == all.end()) return;

    std::vector<Player*> ring;
    for (Player* one : all)
        if (one == flown || IsReachable(*one, *flown)) ring.push_back(one);
    if (ring.size() == 1) return MsgDrawer::ShowMsg(Loc::No_Nearby_Players_To_Control());
    std::sort(ring.begin(), ring.end(), [](const Player* a, const Player* b) { return a->id() < b->id(); });
    const std::size_t here = std::size_t(std::find(ring.begin(), ring.end(), flown) - ring.begin());
    Player& next = *ring[(here + (previous ? ring.size() - 1 : 1)) % ring.size()];
    PlayerController::GoOverTo(next);
    MsgDrawer::ShowMsg(Loc::Now_Controlling_Craft().Inject(next.GetCustomOrDisplayName(), "name"));
}
}

void PlayerSwitching::ToNext() { SwitchPlayer(false); }
void PlayerSwitching::ToPrevious() { SwitchPlayer(true); }
