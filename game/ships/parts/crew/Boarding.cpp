// How somebody who is outside takes a seat.
#include <algorithm>

#include "game/ships/astronauts/AstronautRegisterEntry.h"
#include "game/ships/astronauts/EVASpawner.h"
#include "game/ships/astronauts/JetpackThrusters.h"
#include "game/ships/logbook/FlightLogs.h"
#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/parts/crew/HatchModule.h"
#include "game/ships/parts/menu/PartSelection.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/time/WorldClock.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"

namespace {
constexpr double reach = 20;  // metres to a hatch that can be boarded

// Measured from the hatch's exit point to the astronaut's centre of mass.
double DistanceTo(const HatchModule& hatch, const Player& astronaut) {
    return (hatch.exitPoint->transform.position() - astronaut.Rigidbody()->centreOfMass()).magnitude();
}

// Opened at once, it swings shut behind him.
void CloseBehind(HatchModule& hatch) {
    hatch.SetOpen(true, HatchModule::Pace::AtOnce);
    hatch.SetOpen(false);
}
}

// Only picks the seat; the other conditions are checked by the overload it calls.
void CrewModule::EVA_Board(HatchModule* hatch) {
    const auto free = std::ranges::find_if_not(seats, &Seat::HasAstronaut);
    if (free == seats.end()) return MsgDrawer::ShowMsg(Loc::Cannot_Board_Full_Module());
    EVA_Board(*free, hatch);
}

// Every check stands before the first change, so a refusal leaves seat and astronaut as they were.
void CrewModule::EVA_Board(Seat& seat, HatchModule* hatch) {
    auto* astronaut = dynamic_cast<Astronaut_EVA*>(PlayerController::ActivePlayer());
    if (!WorldClock::IsRealtime()) return MsgDrawer::ShowMsg(Loc::Cannot_Board_During_TW());
    // Refuses without a message, also when the active player is no astronaut.
    if (seat.HasAstronaut() || !astronaut || !astronaut->hasControl) return;
    std::vector<HatchModule*> hatches = AllAccessibleHatches();
    if (hatches.empty()) return MsgDrawer::ShowMsg(Loc::Cannot_Board_No_Airlock_Access());
    const auto distance = [&](const HatchModule* one) { return DistanceTo(*one, *astronaut); };
    std::erase_if(hatches, [&](const HatchModule* one) { return distance(one) > reach; });
    // A hatch that was asked for is measured by itself. With hatches at 5 and 25 metres, asking
    // for the far one is refused although the near one is in reach.
    if (hatches.empty() || (hatch && distance(hatch) > reach)) return MsgDrawer::ShowMsg(Loc::Cannot_Board_Far_Away());
    // Nearest first, so that the search below finds the nearest open one. At equal distance the
    // order of AllAccessibleHatches holds, with the built-in hatch in front.
    std::ranges::stable_sort(hatches, {}, distance);
    const auto open = std::ranges::find_if(hatches, &HatchModule::IsOpen);

    Rocket& rocket = *object().GetAbove<Rocket>(true);
    // Name and fuel are read from the astronaut, and the flight log takes him as well, so both
    // must be done before he is destroyed.
    seat.SetAstronaut(astronaut->astronaut->astronautName, astronaut->jetpack->fuelPercent);
    FlightLogs::OnMerge(rocket, *astronaut);
    EVASpawner::DestroyAstronaut(*astronaut, false);
    PlayerController::SetPlayer_SmoothChange(rocket, 0.5f);
    SoundPlayer::PlaySFXClip({"astronautEnterCapsule"}, transform());
    PartSelection::LetGo();
    // The requested hatch comes first, then the nearest open one, then the nearest: an open hatch
    // at 12 metres is preferred to a closed one at 3.
    CloseBehind(hatch ? *hatch : open != hatches.end() ? **open : *hatches.front());
}
