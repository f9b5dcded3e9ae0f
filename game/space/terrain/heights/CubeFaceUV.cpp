/*
 * Turns a direction into a face of the cube with a place on it, and back. The signs in Of and
 * CubePosition belong together: whoever changes a face in one must change it in the other.
 */
#include "game/space/terrain/heights/CubeFaceUV.h"

CubeFaceUV CubeFaceUV::Of(const Double3& d) {
    const double x = std::abs(d.x), y = std::abs(d.y), z = std::abs(d.z);
    // Dividing by the largest component moves the point onto the cube. (1, 0, 2) lands on face 4
    // with u = 1 * 0.25 + 0.5 = 0.75 and v = 0.5, and CubePosition gives (0.5, 0, 1) for that.
    const auto on = [](int face, double across, double down, double size) {
        return CubeFaceUV{face, across * (0.5 / size) + 0.5, down * (0.5 / size) + 0.5};
    };
    if (z >= x && z >= y) return on(d.z >= 0 ? 4 : 5, d.z >= 0 ? d.x : -d.x, -d.y, z);
    // Here z is smaller than x or y, so comparing those two is enough to find the largest.
    if (y >= x) return on(d.y >= 0 ? 2 : 3, d.x, d.y >= 0 ? d.z : -d.z, y);
    return on(d.x >= 0 ? 0 : 1, d.x >= 0 ? -d.z : d.z, -d.y, x);
}

Double3 CubeFaceUV::CubePosition() const {
    const double across = 2 * u - 1, down = 2 * v - 1;
    switch (face) {
        case 0: return {1, -down, -across};
        case 1: return {-1, -down, across};
        case 2: return {across, 1, down};
        case 3: return {across, -1, -down};
        case 4: return {across, -down, 1};
        default: return {-across, -down, -1};
    }
}
