/*
 * Prepares twelve copies of one generation material, so that a quad's shader does landmark and
 * alpha-mod work only where its biomes need it. The constructor fills a base material and two bit
 * masks of biomes, then copies the base; what is set on it later would miss the variants. Get
 * turns a quad's region and biome bits into an index, which must match the order in which the
 * constructor laid the variants out.
 */
#include "game/space/terrain/quads/paint/TerrainGenMaterials.h"

#include "engine/graphics/Material.h"
#include "game/space/environment/sky/SkyMaterials.h"
#include "game/space/planets/Planet.h"
#include "game/space/terrain/heights/TerrainGlobalData.h"
#include "game/space/terrain/heights/TerrainProjection.h"
#include "game/space/terrain/quads/meshes/TerrainQuadMeshData.h"
#include "game/space/terrain/textures/TerrainProperties.h"
#include "game/tools/settings/DevToggles.h"

namespace {
constexpr double polesFrom = 0.5;  // height of a unit direction where tiles begin to lie on the pole

// Of each biome: both tints of its first ground, both of its second.
std::vector<glm::vec4> TintsOf(const TerrainGlobalData& definition) {
    std::vector<glm::vec4> tints;
    for (const BiomeData* biome : definition.GetBiomes()) {
        const BiomeGroundData& ground = biome->ground;
        // Without a second ground the first stands in for it, so that each biome fills exactly
        // four entries and biome b starts at 4 * b.
        for (const GroundLayerRef& layer : {ground.layerA, ground.UsesLayerB() ? ground.layerB : ground.layerA}) {
            // A negative index turns huge as size_t and gets the default textures, as one past the
            // end does.
            const std::size_t index = std::size_t(layer.IndexIn(definition));
            const GroundTexData textures =
                index < definition.groundLayers.size() ? definition.groundLayers[index].closeTex : GroundTexData();
            tints.push_back(textures.tintA.Linear());
            tints.push_back(textures.tintB.Linear());
        }
    }
    return tints;
}
}

TerrainGenMaterials::TerrainGenMaterials(const Planet& planet, bool map)
    : transitionSize(planet.terrainData->terrainRuntimeData->bipolarTransitionSize) {
    const TerrainGlobalData& definition = *planet.terrainData;
    Material start("TerrainGeneration");
    if (map) start.SetKeyword("MapMode");
    SetTerrainProperties(start, definition, planet.radius);
    start.Set("_Radius", planet.radius);
    start.Set("_BiomeTints", TintsOf(definition));
    // Biome 2 sets bit 4. Negative numbers name no biome and must not be shifted by.
    for (const LandmarkData& landmark : definition.landmarks)
        if (landmark.enabled && landmark.overwriteGroundBiome >= 0) ofLandmarks |= 1 << landmark.overwriteGroundBiome;
    int layer = 0;
    for (const BiomeData* biome : definition.GetBiomes())
        for (const HeightmapLayerData* heights : biome->GetLayers()) {
            if (heights->enabled && heights->alphaModStrength != 0 && ofAlphaMod == 0) {  // one for each planet
                // Counts on three layers for each biome, switched off ones included: layer 7
                // belongs to biome 2 and gives bit 4.
                ofAlphaMod = 1 << (layer / 3);
                start.Set("_AlphaModLayer", layer);
            }
            ++layer;
        }
    constexpr const char* regions[] = {"Center", "Top", "Transition"};
    // The index holds the region times four, plus 1 for landmarks, plus 2 for alpha mod: 6 is
    // "Top" with alpha mod alone.
    for (std::size_t i = 0; i < variants.size(); ++i) {
        variants[i] = std::make_shared<Material>(start);
        variants[i]->name = std::string("TerrainGen ") + regions[i / 4];
        variants[i]->SetKeyword(regions[i / 4]);
        variants[i]->SetKeyword("Landmarks", i & 1);
        variants[i]->SetKeyword("AlphaMod", i & 2);
    }
}

const std::shared_ptr<Material>& TerrainGenMaterials::Get(const QuadCoords& quad,
                                                          const TerrainQuadMeshData& data) const {
    // A quad takes the fuller variant as soon as one of its biomes is in the mask. The region's
    // value must follow the order of the names in the constructor.
    const int more = ((data.biomes & ofLandmarks) != 0) + 2 * ((data.biomes & ofAlphaMod) != 0);
    return variants[std::size_t(4 * int(GetUvRegion(quad, transitionSize)) + more)];
}

void TerrainGenMaterials::ForEachMaterial(const std::function<void(Material&)>& action) const {
    for (const auto& material : variants) action(*material);
}

TerrainUvRegion TerrainGenMaterials::GetUvRegion(const QuadCoords& quad, double transitionSize) {
    if (DevToggles::skipBipolarVariants) return TerrainUvRegion::Center;
    double lowest = 1, highest = 0;
    for (const double u : {0.0, 1.0})
        for (const double v : {0.0, 1.0}) {
            const double height = std::abs(TerrainProjection::ToQuadSurfaceDirection(quad, u, v).y);
            lowest = std::min(lowest, height);
            highest = std::max(highest, height);
        }
    // The corners of every cube face lie at height 0.577, though a side's middle is at 0 and a
    // polar one's at 1.
    if (quad.size == 1) return TerrainUvRegion::Transition;  // a whole face knows both, whatever its corners say
    if (highest <= polesFrom) return TerrainUvRegion::Center;
    // With a transition of 0.2, corners from 0.75 to 0.9 give Top, and from 0.6 to 0.9 Transition.
    return lowest >= polesFrom + transitionSize ? TerrainUvRegion::Top : TerrainUvRegion::Transition;
}
