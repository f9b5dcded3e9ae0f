// All that a quad's picture is made of, from heights alone. Made on a worker; never changes afterwards.
#pragma once

#include <memory>

#include "game/terrain/grid/QuadGrid.h"
#include "game/terrain/quads/EdgeDecimator.h"

class Mesh;
class PropertyBlock;
class Texture;
struct MeshData;

// Unit vectors along the planet's axes. `up` is the way to the quad's middle.
struct QuadFrame {
    Double3 along, up, across;
    static QuadFrame Of(const QuadCoords& quad);
};

struct TerrainQuadMeshData {
    // What lies below the sea is drawn as its surface. Any thread.
    TerrainQuadMeshData(const QuadCoords& quad, const HeightSampler& ground, bool hasSea, double slopeStrength);

    Double3 origin;                     // what the corners count from: metres from the planet's middle
    std::shared_ptr<Mesh> terrainMesh;  // normals point straight up; coordinates: place on the quad, biomes A to D, E F
    EdgeDecimator edgeDecimator;
    int biomes = 0;                          // that there are: bits
    QuadFrame frame;                         // the quad's own axes
    std::shared_ptr<Texture> normalTexture;  // how far normals lean along and across; blue: hollows; alpha: HeightCode
    void SetRelief(PropertyBlock& block) const;  // for Relief.glsl
    Double3 horizonPoint;                        // while this point is hidden by the planet, all of it is

    static constexpr int textureSize = 128;
    static constexpr double codedHeight = 300;  // metres: what lies higher or deeper looks the same
    static constexpr double seaLevel = 1;       // where things float

private:
    void BuildTerrain(const QuadCoords& quad, const HeightSampler& ground, bool hasSea);
    void BuildRelief(const QuadCoords& quad, const HeightSampler& ground, bool hasSea, double slopeStrength);
    void ComputeHorizonPoint(const QuadCoords& quad, const HeightSampler& ground, bool hasSea);
};
