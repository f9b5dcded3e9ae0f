// From a piece of a cube's face to a direction from the planet's centre, and on to tiles that cover the planet.
#pragma once

#include <glm/vec4.hpp>

#include "engine/math/Rotation.h"
#include "game/space/terrain/heights/TerrainSampleOffsets.h"

// A square piece of a face of the cube of half size 1. All its numbers are exact, so neighbours share their corners to
// the last bit.
struct QuadCoords {
    Double3 trPosition;                                                          // its middle, on the cube
    Double3 xDir = Double3::right, yDir = Double3::up, zDir = Double3::forward;  // of the face; y points outwards
    double size = 1;                                                             // half its edge

    Rotation rotation() const { return LookRotation(zDir, yDir); }
};

struct TerrainProjection {
    // u and v from 0 to 1 across the square. Points on the cube's edges come out the same from both faces.
    static Double3 ToQuadCubePosition(const QuadCoords& quad, double u, double v);
    static Double3 ToQuadSurfaceDirection(const QuadCoords& quad, double u, double v);

    // Both pairs of a unit direction. The first of each pair jumps by 2 where its way round the planet ends.
    static BipolarUVs GetBipolarUVs(const Double3& direction);
    static glm::vec4 GetBipolarUVsAsVector4(const Double3& direction);
    // Only what counts there, with the blend between the two.
    static BipolarUVs GetBlendedUVs(const Double3& direction, double transitionSize);

    // Moves values to the reference's side of that jump, so that they can be joined up.
    static glm::vec4 UnwrapBipolarUV(const glm::vec4& reference, glm::vec4 value);
};
