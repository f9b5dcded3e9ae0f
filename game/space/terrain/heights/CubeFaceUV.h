// Planets are kept as the six faces of a cube: +x, -x, +y, -y, +z, -z.
#pragma once

#include "engine/math/Double3.h"

struct CubeFaceUV {
    int face = 0;
    double u = 0, v = 0;  // across the face, 0 to 1

    // Of any length but zero. On an edge z goes before y, y before x.
    static CubeFaceUV Of(const Double3& direction);
    // The way back, to the cube of half size 1.
    Double3 CubePosition() const;
};
