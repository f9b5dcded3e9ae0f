// All that a quad's picture is made of, from heights alone. Made on a worker; never changes afterwards.
#pragma once

#include <memory>

#include "engine/graphics/textures/Texture.h"
#include "game/space/terrain/grid/QuadGrid.h"
#include "game/space/terrain/quads/meshes/EdgeDecimator.h"
#include "game/space/terrain/quads/meshes/QuadHills.h"

class Mesh;
class PropertyBlock;
struct MeshData;

// Unit vectors, along the planet's axes. `up` is the way to the quad's middle, `along` follows the equator.
struct QuadFrame {
    Double3 along, up, across;
    static QuadFrame Of(const QuadCoords& quad);
};

// How a quad shows the sea: none there, as the surface of its ground, or as water over its floor.
enum class SeaLook { None, Painted, Water };

struct TerrainQuadMeshData {
    TerrainQuadMeshData(const QuadCoords& quad, const HeightSampler& ground, SeaLook sea, double slopeStrength);

    // Fits the sides to coarser neighbours. Those from `farFrom` levels on paint their sea: there a strip closes the
    // gap between it and our sea floor.
    void ApplyTriangles(const EdgeLods& lods, int farFrom) const;

    Double3 origin;                     // what the corners count from: metres from the planet's middle
    std::shared_ptr<Mesh> terrainMesh;  // normals point straight up; coordinates: place on the quad, biomes A to D, E F
    EdgeDecimator edgeDecimator;
    std::shared_ptr<Mesh> waterMesh;         // none: no water here
    bool isDry = true;                       // not one texel of its relief lies below the sea
    bool isDeepSea = true;                   // all of them lie so deep that nothing shows through the water
    int biomes = 0;                          // that there are: bits
    QuadFrame frame;                         // the quad's own axes
    std::shared_ptr<Texture> normalTexture;  // how far normals lean along and across; blue: hollows; alpha: HeightCode
    double steeper = 1;                      // so much more than the ground does
    std::shared_ptr<Texture> hillsTexture;   // what QuadHills finds, from 0 to 1
    void SetRelief(PropertyBlock& block) const;  // for Relief.glsl
    Double3 horizonPoint;                        // see HorizonPoint.h

    static constexpr int textureSize = 128;
    static constexpr TextureLayout normalLayout{
        .format = PixelFormat::Rgba16, .width = textureSize, .height = textureSize, .mipmaps = true};
    static constexpr TextureLayout hillsLayout{
        .format = PixelFormat::Rg16, .width = QuadHills::size, .height = QuadHills::size};
    static constexpr double codedHeight = 300;  // metres: what lies higher or deeper looks the same

private:
    void BuildTerrain(const QuadCoords& quad, const HeightSampler& ground);
    void BuildWater(const QuadCoords& quad, const HeightSampler& ground, const QuadHeightSampler::Cells& cells);
    void AddSeaSkirt(MeshData& mesh, std::size_t side, int lod) const;
    void BuildRelief(const QuadCoords& quad, const HeightSampler& ground, double strength);
    void BuildHills(const QuadCoords& quad, const HeightSampler& ground, double strength);

    const SeaLook sea;
    std::vector<Vector3> seaPositions;  // the same corners, raised to the sea
};
