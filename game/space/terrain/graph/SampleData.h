// How a node samples its map, and where a landmark lies; both become the numbers that shaders reckon with.
#pragma once

#include <limits>

#include <glm/mat4x4.hpp>

#include "game/space/terrain/heights/TerrainGlobalData.h"

struct HeightmapShaderData {
    glm::mat4 landmarkRotation{0};  // from the planet: the landmark's middle comes to (0, 0, -1)
    Vector2 landmarkSize{0, 0};     // half of it, in radii of the planet
    int tileRepeatCount = 0;        // around the planet
    glm::vec4 color{0, 0, 0, 0};
    float startHeight = 0, endHeight = 0;  // metres
    float smoothnessStrength = 0;
    bool useAntiTile = false;
    float hexagonSize = 0, hexagonEdgeBlend = 0, hexagonRotationStrength = 0;
    float alphaModStrength = 0, alphaModOffset = 0;

    static int TilesAround(double planetRadius, float tileSize);  // 0 for tiles without a size
};

enum class SampleType { Cubemap = 0, Tile = 2, Color = 3 };
enum class NodeType { SampleHeight, SampleGround, SampleMask, SampleColor };

struct Sample {
    NodeType nodeType_Editor = NodeType::SampleHeight;  // what its node samples
    SampleType sampleType = SampleType::Cubemap;
    Texture2D_Ref texture_A, texture_B;
    Cubemap_Ref cubemap;
    Colour color{0, 0, 0, 0};
    float tileSize = 500;  // metres
    bool useAntiTile = false;
    int hexagonSize = 3;
    float edgeBlend = 0.9f, rotationStrength = 1;
    float startHeight = 0, endHeight = 10;  // metres
    float normalStrength = 1, smoothnessStrength = 1;
    float alphaModStrength = 0, alphaModOffset = 0;

    // Which of its settings matter
    bool IsCubemap() const { return sampleType == SampleType::Cubemap; }
    bool IsTile() const { return sampleType == SampleType::Tile; }
    bool IsColor() const { return sampleType == SampleType::Color; }
    bool NeedsTex_A() const { return IsTile(); }
    bool NeedsTex_B() const { return IsTile() && (UsesHeight() || UsesGroundTexSlider()); }
    bool CanUseAntiTile() const { return IsTile(); }
    bool UsesAntiTile() const { return IsTile() && useAntiTile; }
    bool UsesGroundTexSlider() const { return nodeType_Editor == NodeType::SampleGround; }
    bool UsesHeight() const { return nodeType_Editor == NodeType::SampleHeight; }
    bool ShowAspectRatio() const { return IsTile() && UsesHeight(); }
    bool AllowTypeChoice() const { return !UsesGroundTexSlider(); }
    bool UsesAlphaMod() const { return UsesHeight() && !IsCubemap(); }

    TextureRefKind TextureType() const;
    float AspectRatio() const { return (endHeight - startHeight) / tileSize * 100; }
    std::vector<TextureRef> GetTextureRefs(CpuCopyMode first, CpuCopyMode second) const;
    HeightmapShaderData GetShaderData(double planetRadius) const;
};

struct LandmarkSample {
    float latitude = 0, longitude = 0, rotation = 0;  // degrees
    Vector2 size{0, 0};                               // metres

    struct Values {
        float startHeight, endHeight, alphaModStrength, alphaModOffset;
        static constexpr float none = std::numeric_limits<float>::quiet_NaN();
    };
    HeightmapShaderData GetShaderData(double planetRadius, const Values& values) const;
};
