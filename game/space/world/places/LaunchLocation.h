// A place of the space centre where a flight can begin.
#pragma once

#include <string>

#include "engine/math/Rotation.h"

enum class LaunchLocationId {
    LaunchPad_1 = 0,
    LaunchPad_2 = 1,
    Runway_1 = 10,
    Runway_2 = 11,
    LandingZone_1 = 20,
    LandingZone_2 = 21
};

struct LaunchLocation {
    LaunchLocationId id = LaunchLocationId::LaunchPad_1;
    Double3 position;                  // in the scene
    Rotation rotation = NoRotation();  // y points up there
    bool runway = false;

    static std::string GetDisplayName(LaunchLocationId id);  // "Launchpad A"
    std::string GetDisplayName() const { return GetDisplayName(id); }
};
