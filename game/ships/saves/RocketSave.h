// A rocket in the file of its world.
#pragma once

#include "game/ships/blueprint/PartSave.h"
#include "game/ships/logbook/LogRecord.h"
#include "game/ships/rockets/Throttle.h"
#include "game/ships/staging/StagesSave.h"
#include "game/space/orbits/LocationSave.h"
#include "game/space/planning/ManeuverSave.h"
#include "game/space/world/StationaryData.h"

class Rocket;

// In files "0,1,N:2,N:0": two parts by their place in the list of parts, and the points that join them
struct JointSave {
    int index_A = 0, index_B = 0;
    std::string magnet_A, magnet_B;
};
template <> struct TextForm<JointSave> {
    static std::string Write(const JointSave& joint);
    static JointSave Read(std::string_view text);
};

struct RocketSave {
    std::string rocketName;
    bool hasFlown = false;
    LocationSave location;
    Vector3 rotation{0}, angularVelocity{0};  // degrees and radians a second, in the frame of the location
    StationaryData stationaryData;
    Throttle throttle;
    int control_Mode = 0, sas_Mode = 0;
    std::optional<StagesSave> stages;  // none: nothing is staged, nothing was launched
    std::vector<ManeuverSave> maneuvers;
    std::vector<PartSave> parts;  // the first one is where the rocket's frame begins
    std::vector<JointSave> joints;
    int branch = -1;            // of its flight log
    TrackerState trackerState;  // what the log last saw, for lists

    RocketSave() = default;
    explicit RocketSave(const Rocket& rocket);
    // It follows its orbit or rests on the ground until the view comes near. Throws when there is no such rocket.
    Rocket& CreateRocket(double worldTime) const;

    double reach() const;  // metres from its location to its outermost parts, generously

    FIELDS(RocketSave, rocketName, hasFlown, location, rotation, angularVelocity, stationaryData, throttle,
           control_Mode, sas_Mode, stages, maneuvers, parts, joints, branch, trackerState)
    static constexpr const char* needed[] = {"location", "parts", "joints"};
};
template <> struct FieldForm<RocketSave> : NeededFields<RocketSave> {};
