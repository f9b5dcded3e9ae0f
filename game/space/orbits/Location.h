// Where something is and how fast it moves at one moment, seen from the planet it is near.
// Metres and seconds from the planet's centre, in one of the planet's two frames.
#pragma once

#include "engine/math/Double3.h"

class Planet;

struct Location {
    double time = 0;  // world time
    Planet* planet = nullptr;
    bool surfaceRelative = false;  // pos and vel turn with the ground; else they keep to the stars
    Double3 pos, vel;

    double Radius() const { return pos.magnitude(); }
    double Height() const;  // above sea level
    Double3 GetSolarSystemPosition() const;

    // The ground below
    double GetTerrainHeight() const;       // above sea level
    double HeightAboveGround() const;      // or above the sea over it
    double GetHeightAboveTerrain() const;  // above sea level until the planet's ground is loaded
    bool IsTerrainBelowSeaLevel() const { return GetTerrainHeight() < 0; }
    bool IsUnderWater() const;

    // The same state in the frame asked for
    Location ToTargetRelative(bool toSurfaceRelative) const;
    Double3 GetPos_TargetRelative(bool toSurfaceRelative) const;
    Double3 GetVel_TargetRelative(bool toSurfaceRelative) const;
    // Seen from another planet's centre, in one of its frames
    Location SeenFrom(Planet& other, bool toSurfaceRelative) const;
};

// Lifts a state out of a moon's care: the moon around its planet + something around the moon.
Location operator+(const Location& moon, const Location& aroundMoon);
