// What hides a low sun. No planet's axis leans, so it stands over one end of the equator: how high the ground rises up
// there tells which places lie in the shadow of a mountain or a crater's rim.
#pragma once

#include <functional>
#include <vector>

#include "game/space/terrain/heights/TerrainProjection.h"

struct QuadHills {
    // A unit vector along the ground
    static Double3 AlongEquator(const Double3& up);

    static constexpr int size = 48;                             // places along each edge of a quad
    using HeightAt = std::function<double(const Double3& up)>;  // metres above the radius
    // Sines of that height for each place, row after row: against AlongEquator, and along it.
    static std::vector<Vector2> Around(const QuadCoords& quad, double radius, const HeightAt& heightAt);
};
