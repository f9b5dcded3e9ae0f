// The finest triangles that ground has: what is near the eye is drawn with them, and feet stand on them.
#pragma once

#include "game/space/terrain/heights/TerrainProjection.h"

class HeightSampler;

struct FinestGrid {
    static int QuadCount(double radius);  // along each edge of a face of the cube
    static bool Has(const QuadCoords& quad, double radius);

    // Diagonals lead from the middle of a quad to its corners. True: that of this cell rises with x, so many lie in a
    // row.
    static bool Rises(int x, int y, int cells) { return (x < cells / 2) == (y < cells / 2); }

    struct Place {
        double height;   // above the planet's radius
        Double3 normal;  // of the triangle there
    };
    static Place Under(const HeightSampler& ground, const Double3& direction);
};
