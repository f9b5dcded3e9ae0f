// Sorts the triangles of a ball by how tiles lie flat there.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Double3.h"

enum class TerrainUvRegion;

struct RegionTriangleSplitter {
    static TerrainUvRegion GetRegion(const Vector3& direction,
                                     double blendDegrees);  // a unit vector; width of the band
    // One list for each region, some of them empty. `regions`: of each corner.
    static std::vector<std::vector<std::uint32_t>> Split(const std::vector<TerrainUvRegion>& regions,
                                                         const std::vector<std::uint32_t>& triangles);
};
