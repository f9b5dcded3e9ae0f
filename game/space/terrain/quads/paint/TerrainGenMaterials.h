// What quads are painted with: one material for each way in which tiles lie flat on a planet, with what only some
// places need or without. The processor reads every texture that a shader names, wanted or not.
#pragma once

#include <array>
#include <functional>
#include <memory>

class Material;
class Planet;
struct QuadCoords;
struct TerrainQuadMeshData;
enum class TerrainUvRegion;

class TerrainGenMaterials {
public:
    TerrainGenMaterials(const Planet& planet, bool map);
    const std::shared_ptr<Material>& Get(const QuadCoords& quad, const TerrainQuadMeshData& data) const;
    void ForEachMaterial(const std::function<void(Material&)>& action) const;

    // Where a quad lies. `transitionSize`: of the band between equator and poles.
    static TerrainUvRegion GetUvRegion(const QuadCoords& quad, double transitionSize);

private:
    const double transitionSize;
    int ofLandmarks = 0, ofAlphaMod = 0;                 // biomes that need more: bits
    std::array<std::shared_ptr<Material>, 12> variants;  // four for each region
};
