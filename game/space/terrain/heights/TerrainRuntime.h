// A planet's terrain definition in the units that heights and shaders reckon with: turns, shares of the radius, tiles
// around the planet, linear colours; with the loaded maps.
#pragma once

#include <vector>

#include <glm/mat3x3.hpp>
#include <glm/vec4.hpp>

#include "game/space/terrain/heights/TerrainSampleOffsets.h"

class Planet;
struct TerrainGlobalData;
struct HeightmapLayerData;
struct LandmarkData;

class TerrainRuntime {
public:
    static constexpr int MaxLandmarks = 6, MaxBiomes = 6, MaxLayers = 18;

    // Where a packed texture came to lie. -1: nowhere
    struct Slot {
        int array = 0, slice = 0;
    };
    struct Landmark {
        bool active = false;
        Slot maskTex;
        glm::dmat3 landmarkRotation{1};  // from the planet: its middle comes to (0, 0, -1), north to y
        Double2 landmarkSize;            // half of it, in radii of the planet
        double startHeight = 0, endHeight = 0;
        bool flattenPlanetCurvature = false;
        float alphaModStrength = 0, alphaModOffset = 0;
        Vector3 alphaModColor{0, 0, 0};
        glm::vec4 overwriteColor{0, 0, 0, 0};
        std::shared_ptr<const Heightmap> heightmap, mask;
        int overwriteTerrainWeights = -1, overwriteGroundWeights = -1;
    };
    struct HeightmapLayer {
        bool active = false;
        Slot heightTex;
        int repeat = 1;  // for one unit of the tiling coordinates, which go round the planet twice
        bool useRepeatUV = false;
        AntiTile antiTile = AntiTile::None;
        double startHeight = 0, endHeight = 0;
        float alphaModStrength = 0, alphaModOffset = 0;
        Vector3 alphaModColor{0, 0, 0};
        std::shared_ptr<const Heightmap> heightmap;
    };
    struct Biome {
        HeightmapLayer layerLarge, layerMedium, layerSmall;
        int groundLayerA = 0, groundLayerB = 0;
        bool groundBySlope = false;
        glm::vec4 overwriteColor{0, 0, 0, 0};
    };

    // Throws when there are too many landmarks.
    TerrainRuntime(double planetRadius, const TerrainGlobalData& definition);

    std::shared_ptr<const Heightmap> globalHeightmap, groundShare;
    std::shared_ptr<const BiomeMask> globalBiomeMask;
    std::vector<Landmark> landmarks;
    std::vector<Biome> biomes;
    double bipolarTransitionSize = 0.0001;
    bool globalHeightActive = true, biomeMaskActive = true;
    AntiTileConfig antiTileConfig;

    // Hands out the map of an asset, by its GUID and a name for messages; never none.
    struct Maps {
        virtual ~Maps() = default;
        virtual std::shared_ptr<const Heightmap> GetHeightmap(const std::string& guid, const std::string& name,
                                                              bool isCube) = 0;
        virtual std::shared_ptr<const BiomeMask> GetBiomeMask(const std::string& guid, const std::string& name,
                                                              bool isCube) = 0;
    };
    void AssignHeightmaps(const TerrainGlobalData& definition, Maps& maps);
    void AssignArraySlots(const TerrainGlobalData& definition);

    static glm::vec4 ToLinearVector(const struct Colour& colour);

private:
    static Landmark MakeLandmark(const LandmarkData& authored, double planetRadius);
    static HeightmapLayer MakeLayer(const HeightmapLayerData& authored, double planetRadius);
};
