// Knows the ground of a planet. The terrain gives each planet one.
#pragma once

#include "engine/math/Double3.h"

class HeightSource {
public:
    static constexpr double seaLevel = 1;  // metres above the radius: there the sea is drawn, and things float

    virtual ~HeightSource() = default;
    // Of any length: only the way from the planet's centre counts, turning with the ground.
    virtual double GetTerrainHeight(const Double3& direction) const = 0;  // above the radius
    // Which way the ground looks there; by default, from the heights around.
    virtual Vector3 GetTerrainNormal(const Double3& position) const;  // the place on the ground, from the centre

    double minTerrainHeight = 0, maxTerrainHeight = 0;  // of the whole planet, above the radius
};
