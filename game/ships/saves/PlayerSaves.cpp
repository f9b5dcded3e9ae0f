/*
 * Carries astronauts outside and flags between the running world and their records in a save. The
 * constructors read a living object's parts; CreateAstronaut and CreateFlag work out the place for
 * a world time and hand the rest to EVASpawner. An astronaut's state travels as raw JSON and is
 * decoded when he is created, so a bad one doesn't spoil the save.
 */
#include "game/ships/saves/PlayerSaves.h"

#include <algorithm>

#include <nlohmann/json.hpp>

#include "engine/log/Log.h"
#include "game/ships/astronauts/AstronautHeat.h"
#include "game/ships/astronauts/EVASpawner.h"
#include "game/ships/astronauts/JetpackThrusters.h"
#include "game/ships/logbook/FlightLogs.h"
#include "game/ships/players/Flag.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/space/world/WorldLoader.h"
#include "game/space/world/places/StaticObject.h"

namespace {
KeptJson AsJson(const EVA_State& state) {
    Json json;
    FieldForm<EVA_State>::Write(state, json);
    return {std::make_shared<const Json>(std::move(json))};
}

EVA_State ReadState(const Astronaut_EVA_Save& save) {
    EVA_State state;
    // A record without a state gives the default one, without a warning.
    if (!save.state.value) return state;
    try {
        FieldForm<EVA_State>::Read(*save.state.value, state, nullptr);
        return state;
    } catch (const std::exception& problem) {
        Log::Warning(save.astronautName + " stands up, since his state can't be read: " + problem.what());
        // A fresh state, not the local one, which may be half filled when the reading breaks off.
        return {};
    }
}
}

// Reads physics, jetpack, heat and flight log directly, so all four must exist. A temperature
// below zero is stored as 0.
Astronaut_EVA_Save::Astronaut_EVA_Save(const Astronaut_EVA& astronaut)
    : astronautName(astronaut.CustomName()),
      location(astronaut.physics->GetLocationNow()),
      rotation(astronaut.physics->GetRotationForSave()),
      angularVelocity(astronaut.physics->GetAngularVelocityForSave()),
      stationaryData(WorldLoader::GetStationaryData(*astronaut.physics)),
      state(AsJson(astronaut.State())),
      fuelPercent(astronaut.jetpack->fuelPercent),
      temperature(std::max(astronaut.heat->temperature, 0.f)),
      branch(astronaut.flightLogs->branch),
      trackerState(astronaut.flightLogs->GetTrackerState()) {}

Astronaut_EVA& Astronaut_EVA_Save::CreateAstronaut(double worldTime) const {
    const Location place = location.ToLocation(worldTime);
    // Landed means bound to the surface and exactly without motion; the slightest speed counts as
    // moving. AsRead gets this to judge the stationary data.
    const bool landed = place.surfaceRelative && place.vel == Double3::zero;
    Astronaut_EVA& astronaut =
        *EVASpawner::CreateAstronaut(astronautName, place, Double3(rotation), Double3(angularVelocity), fuelPercent,
                                     temperature, WorldLoader::AsRead(stationaryData, landed), ReadState(*this));
    // The log belongs to the astronaut, so its branch can be loaded once he exists.
    astronaut.flightLogs->Load(branch);
    return astronaut;
}

FlagSave::FlagSave(const Flag& flag)
    : flagName(flag.CustomName()),
      location(flag.location->Value()),
      rotation(flag.staticObject->rotation),
      stationaryData(WorldLoader::GetStationaryData(*flag.staticObject)) {}

// A flag has no velocity or state to restore. AsReadOfFlag gets the whole place instead of a
// landed mark.
void FlagSave::CreateFlag(double worldTime) const {
    const Location place = location.ToLocation(worldTime);
    EVASpawner::CreateFlag(flagName, place, rotation, WorldLoader::AsReadOfFlag(stationaryData, place));
}
