/*
 * Fills the 17 by 17 vertices of a quad by turning each grid point into a direction and asking the
 * sampler for the ground there. Positions are taken relative to a point at the planet's radius,
 * which the caller gets back and has to add again.
 */
#include "game/space/terrain/grid/QuadGrid.h"

namespace {
// Cell 0 gives 0.5 / 256, cell 8 gives 0.5 and cell 16 gives 255.5 / 256.
float TexelAt(int cell) { return (float(cell) / 16 * 255 + 0.5f) / 256; }
}

Double3 QuadHeightSampler::SampleGrid(const QuadCoords& quad, const HeightSampler& ground, bool clampToSea,
                                      Cells& cells) {
    const Double3 origin = quad.trPosition.normalized() * ground.radius;
    for (int y = 0; y < width; ++y)
        for (int x = 0; x < width; ++x) {
            // Sixteen steps for 17 points, so both edges of the quad are sampled.
            const Double3 direction = TerrainProjection::ToQuadSurfaceDirection(quad, x / 16.0, y / 16.0);
            const TerrainSample sample = ground.SampleTerrain(direction, true);
            // Clamping changes the height alone. The weights below remain those of the ground
            // under the sea.
            const double height = clampToSea ? std::max(sample.height, 0.0) : sample.height;
            TerrainBuildVertex& vertex = cells[x + y * width];
            // The origin is subtracted while everything is still a Double3, so the large parts
            // cancel before the result goes into the vertex.
            vertex.position = direction * (ground.radius + height) - origin;
            vertex.height = float(height);
            vertex.direction = direction;
            vertex.uv = {TexelAt(x), TexelAt(y)};
            vertex.groundWeightsABCD = sample.groundWeightsABCD();
            vertex.groundWeightsEF = sample.groundWeightsEF();
        }
    return origin;
}
