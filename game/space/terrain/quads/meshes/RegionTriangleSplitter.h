// Sorts the triangles of a ball by how tiles lie flat there.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Double3.h"

enum class TerrainUvRegion;

struct RegionTriangleSplitter {
    // Of a unit vector. `blendDegrees`: width of the band between equator and poles.
    static TerrainUvRegion GetRegion(const Vector3& direction, double blendDegrees);
    // One list for each region, some of them empty. `regions`: of each corner.
    static std::vector<std::vector<std::uint32_t>> Split(const std::vector<TerrainUvRegion>& regions,
                                                         const std::vector<std::uint32_t>& triangles);
};
