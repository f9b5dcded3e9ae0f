// People outside and flags in the file of a world.
#pragma once

#include "engine/fields/KeptJson.h"
#include "game/ships/astronauts/AstronautRegisterEntry.h"
#include "game/ships/logbook/LogRecord.h"
#include "game/space/orbits/LocationSave.h"
#include "game/space/world/StationaryData.h"

class Astronaut_EVA;
class Flag;

// Who sits in a rocket, and what that was doing. For scenes in which no world runs.
struct CrewWorldSave_ReadOnly {
    std::string astronautName;
    TrackerState trackerState;
    FIELDS(CrewWorldSave_ReadOnly, astronautName, trackerState)
};

struct Astronaut_EVA_Save {
    std::string astronautName;
    LocationSave location;
    Vector3 rotation{0}, angularVelocity{0};
    StationaryData stationaryData;
    KeptJson state;  // an EVA_State; one that can't be read costs only itself
    double fuelPercent = 0;
    float temperature = 0;
    int branch = -1;
    TrackerState trackerState;

    Astronaut_EVA_Save() = default;
    explicit Astronaut_EVA_Save(const Astronaut_EVA& astronaut);
    Astronaut_EVA& CreateAstronaut(double worldTime) const;  // out of sight until the view comes near

    FIELDS(Astronaut_EVA_Save, astronautName, location, rotation, angularVelocity, stationaryData, state, fuelPercent,
           temperature, branch, trackerState)
};

struct FlagSave {
    std::string flagName;
    LocationSave location;
    Vector3 rotation{0};
    StationaryData stationaryData;

    FlagSave() = default;
    explicit FlagSave(const Flag& flag);
    void CreateFlag(double worldTime) const;

    FIELDS(FlagSave, flagName, location, rotation, stationaryData)
};
