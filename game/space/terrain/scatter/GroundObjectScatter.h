// What is strewn over the ground of a planet: trees, tufts, boulders. Metres and degrees.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/math/Motion.h"
#include "game/space/planets/PlanetLook.h"

struct GroundObjectNoiseLayer {
    float scale = 1000, amplitude = 1;
    static std::vector<GroundObjectNoiseLayer> MakeLayers(int count);  // each half as large and half as strong
};

// How its shader draws it
struct GroundObjectLook {
    float upright = 0;      // 1: along the plumb line, 0: along the slope's normal
    float foot = 1;         // darker there
    float spread = 0;       // of the colours
    float soft = 0;         // 1: lit like the meadow it stands in
    float thinning = 0.3f;  // over this share of the way, the last ones end one after the other
    bool shadows = true;
    FileColour tint{1, 1, 1, 1};
    static const FieldList& Fields();
};

struct GroundObjectScatter {
    std::string name = "new scatter";
    GroundObjectLook instancingMaterial;
    std::vector<std::string> meshes;         // shapes; each object is one of them
    float loadDistance = 1000, nearest = 0;  // finer ones stand in front of that
    bool isLast = false;                     // no coarser ones stand behind
    bool hasColliders = false;
    float scaleMin = 1, scaleMax = 10;
    Curve scaleDistribution = Curve::Linear(0, 0, 1, 1);
    float maxSlope = 60, heightOffset = 0, randomTilt = 0;
    float samplesSeparation = 150;
    float samplesMaxOffset = 50;  // in separations
    Curve samplesOffsetDistribution{{{0, 0.3f}, {0.25f, 0.3f}, {1, 1}}};
    std::vector<GroundObjectNoiseLayer> noiseLayers = GroundObjectNoiseLayer::MakeLayers(4);
    Curve spawnObjectInNoiseDistribution = Curve::Linear(0, 0, 1, 1);
    // Chance on each ground layer, by name; "Biome/Layer": only there
    std::vector<std::pair<std::string, float>> grounds;
    std::optional<float> aboveSea;  // nothing stands lower than that above the water

    // Of content/terrain/objects.json: one for each level of detail. Throws with the place in the file.
    static std::vector<GroundObjectScatter> ReadPlanet(const std::string& json, const std::string& planet);
};
