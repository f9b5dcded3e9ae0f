/*
 * Makes an astronaut in steps, first suit, then place and load state, then what he was doing, fuel
 * and heat, and takes him out again with or without a death. Both ways go through the roster by
 * name: creation finds or adds the entry he shares with it, and a death clears that entry's alive
 * flag. Removal destroys his object and leaves the entry in the roster.
 */
#include "game/ships/astronauts/EVASpawner.h"

#include "game/ships/astronauts/AstronautHeat.h"
#include "game/ships/astronauts/AstronautManager.h"
#include "game/ships/astronauts/JetpackThrusters.h"
#include "game/ships/astronauts/figure/AstronautSuitModel.h"
#include "game/ships/players/DestroyReason.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/saves/LoadedWorld.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/space/world/WorldView.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"

namespace {
AstronautManager::Entry EntryOf(const std::string& name) {
    AstronautManager& roster = *AstronautManager::main;
    if (const auto known = roster.GetAstronautByName(name)) return known;
    const SuitsData::Suit& suit = roster.suits.GetSuit("");
    const auto made = std::make_shared<AstronautRegisterEntry>(
        AstronautRegisterEntry{name, suit.suitID, suit.defaultPrimaryColor, suit.defaultSecondaryColor, true});
    // Registered at once, so a second call with the same name finds this entry instead of making
    // another.
    roster.astronautRegistry.push_back(made);
    return made;
}

// While a world is loading, nobody is there yet. Who joins one that runs is there at once: on an orbit the ship he
// leaves flies 30 m from frame to frame.
PhysicsLoadState StateAt(Astronaut_EVA& astronaut, const Location& place) {
    if (!LoadedWorld::OfFlight()) return PhysicsLoadState::Unloaded;
    // The loader is handed only the view's location, so his own has to be set before it is asked.
    astronaut.location->SetValue(place);
    return astronaut.physics->loader->GetNewState(WorldView::main->viewLocation);
}
}

Astronaut_EVA* EVASpawner::CreateAstronaut(const std::string& name, const Location& location, const Double3& rotation,
                                           const Double3& angularVelocity, double fuel, float temperature,
                                           const StationaryData& stationaryData, EVA_State state) {
    Astronaut_EVA& astronaut = Astronaut_EVA::New(EntryOf(name));
    astronaut.bodyModel->SetSuitAndColor(*astronaut.astronaut);
    astronaut.physics->stationaryData = stationaryData;
    astronaut.physics->SetLocationAndState(location, rotation, angularVelocity, StateAt(astronaut, location));
    astronaut.Set_EVA_State(std::move(state));
    // A share outside the range is pulled to its end: 1.3 becomes 1 and -0.2 becomes 0.
    astronaut.jetpack->fuelPercent = std::clamp(fuel, 0.0, 1.0);
    astronaut.heat->temperature = temperature;
    return &astronaut;
}

void EVASpawner::DestroyAstronaut(Player& astronaut, bool died) {
    // An object already marked is left alone, so one death isn't announced twice.
    if (astronaut.object().IsMarked()) return;
    if (died) {
        if (const auto entry = AstronautManager::main->GetAstronautByName(astronaut.CustomName())) entry->alive = false;
        if (astronaut.IsPlayer()) PlayerController::onPlayerLost(DestroyReason::AstronautDied);
        else MsgDrawer::ShowMsg(Loc::An_Astronaut_Has_Died());
    }
    astronaut.object().Destroy();
}
