// Where a teleport leads: a place on the ground of a planet, or a round orbit about it.
#pragma once

#include "game/space/orbits/Location.h"

struct TeleportTarget {
    Planet* planet = nullptr;
    bool isOrbit = false;

    // On the ground
    double latitude = 0, longitude = 0;  // degrees
    double surfaceHeight = 0;            // metres above the ground, or above the sea

    // In orbit
    double orbitHeight = 0;                     // kilometres
    double inclination = 0, ascendingNode = 0;  // degrees

    void SetDefaultOrbit();               // above the air
    void KeepInRange(double margin = 0);  // kilometres that an orbit keeps from the height where time warp ends

    Double3 SurfaceDirection() const;  // latitude 90 is up
    // `lowest`: how far below the middle the vessel reaches, metres
    Location GetLocation(double time, double lowest) const;
};
