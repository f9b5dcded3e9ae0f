/*
 * Gives each corner a region by its latitude, north and south alike, and gathers triangles into
 * lists by the regions of their corners.
 */
#include "game/space/terrain/quads/meshes/RegionTriangleSplitter.h"

#include <cmath>

#include "engine/math/Rotation.h"
#include "game/space/environment/sky/SkyMaterials.h"

TerrainUvRegion RegionTriangleSplitter::GetRegion(const Vector3& direction, double blendDegrees) {
    // With a blend of 10 degrees, latitudes below 40 are Center, above 50 Top, and 40 to 50
    // Transition.
    const double latitude = std::abs(std::asin(double(direction.y))) / degrees;
    if (latitude < 45 - blendDegrees / 2) return TerrainUvRegion::Center;
    return latitude > 45 + blendDegrees / 2 ? TerrainUvRegion::Top : TerrainUvRegion::Transition;
}

std::vector<std::vector<std::uint32_t>> RegionTriangleSplitter::Split(const std::vector<TerrainUvRegion>& regions,
                                                                      const std::vector<std::uint32_t>& triangles) {
    std::vector<std::vector<std::uint32_t>> lists(3);
    for (auto corner = triangles.begin(); corner != triangles.end(); corner += 3) {
        const TerrainUvRegion a = regions[corner[0]], b = regions[corner[1]], c = regions[corner[2]];
        // The region's value is the list's index, so it has to be 0 to 2. A triangle with mixed
        // corners goes to Transition.
        auto& list = lists[std::size_t(a == b && b == c ? a : TerrainUvRegion::Transition)];
        list.insert(list.end(), corner, corner + 3);
    }
    return lists;
}
