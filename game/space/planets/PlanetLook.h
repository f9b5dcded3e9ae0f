// How a body looks, as its file in content/planets says it. Colours stand there as "#86B8FF", textures as paths
// in content/. Metres; heights count from the planet's radius.
#pragma once

#include "engine/fields/TextForms.h"
#include "engine/graphics/Colour.h"

struct FileColour : Colour {
    using Colour::Colour;
    FileColour(const Colour& colour) : Colour(colour) {}
};
template <> struct TextForm<FileColour> {
    static std::string Write(const FileColour& colour);
    static FileColour Read(std::string_view text);
};

struct OceanLayer {
    std::string waterSurfaceTex;  // normals of the waves
    float textureWidth = 10;
    float normalStrength = 1;
    Vector2 speed{0, 0};
    static const FieldList& Fields();
};
struct OceanData {
    float deepDepth = 300;  // not read by Sea.glsl: it mixes the two colours on a scale of its own
    FileColour shallowColor{0, 1, 1}, deepColor{0, 0, 1};
    FileColour shallowColor_Map{0, 1, 1}, deepColor_Map{0, 0, 1};
    OceanLayer oceanLayer1, oceanLayer2, oceanLayer3;
    static const FieldList& Fields();
};

// How much sky the clouds cover, seen from one height.
struct CloudCoverByHeight {
    double height = 0;
    float cloudCoverOffset = 0, cloudCoverSharpness = 0;
    float cubemapCoverStrength = 0, layer1_CoverStrength = 0, layer2_CoverStrength = 0;
    // Between the entries, which stand in order of height
    static CloudCoverByHeight Evaluate(double height, const std::vector<CloudCoverByHeight>& entries);
    static const FieldList& Fields();
};
struct CloudLayer {
    std::string normal_Alpha_Tex;
    float textureWidth = 10000;
    float normalStrength = 1;
    Vector2 speed{5, 0};
    static const FieldList& Fields();
};
struct CloudData {
    float height = 0;
    std::string diffuseAlphaCubemap;  // colour and cover all around the planet
    FileColour color;
    CloudLayer layer1, layer2;
    float tileSizeMultiplier = 1;
    std::vector<CloudCoverByHeight> clueCoverByDistance{{}};
    float biPolarBlendSizeDegrees = 0;
    float brightnessMultiplier = 1, directionalLightStrength = 1, ambientLightStrength = 1;
    static const FieldList& Fields();
};

struct RingData {
    double startHeight = 0, endHeight = 0;  // from the planet's centre
    std::string radialTexture;
    FileColour tint;
    static const FieldList& Fields();
};
struct SunData {
    float scale = 5;  // of the glow, in radii of the star
    static const FieldList& Fields();
};
struct MapData {
    FileColour textColor{0, 0, 0, 0};
    static const FieldList& Fields();
};
// Light that comes from everywhere: near the ground, and far from it
struct GroundLighting {
    FileColour ground_GI{0, 0, 0, 0};
    float groundBrightness = 1;
    FileColour space_GI{0, 0, 0, 0};
    float spaceBrightness = 1;
    static const FieldList& Fields();
};
