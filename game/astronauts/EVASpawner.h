// Puts astronauts and flags into the world and takes them out again. First form: nobody steps outside yet.
#pragma once

#include <string>

#include "engine/math/Double3.h"

class Player;
struct Location;
struct StationaryData;

struct EVASpawner {
    // Angles in degrees, fuel as the share of a full jetpack. None while nobody can stand outside.
    static Player* CreateAstronaut(const std::string& /*name*/, const Location&, const Double3& /*rotation*/,
                                   const Double3& /*angularVelocity*/, double /*fuel*/, float /*temperature*/,
                                   const StationaryData&) {
        return nullptr;
    }
    static void DestroyAstronaut(Player& /*astronaut*/, bool /*died*/) {}
};
