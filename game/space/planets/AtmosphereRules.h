// How the air of a body scatters light, as its file in content/planets says it: one description for sky, ground, sea,
// clouds and rockets. Lengths are radii of the planet.
#pragma once

#include "game/space/planets/PlanetLook.h"

// One colour of the air, and when it counts. Later rules paint over earlier ones.
struct ColorOverwrite {
    enum class Target { If_Reflection_Atmo, If_Transmittance_Atmo, If_Transmittance_Sunlight, If_Transmittance_Scene };
    enum class Condition { Always, If_True, If_False };

    std::string info;  // for the author
    bool enabled = true;
    FileColour color{0, 0, 0, 0};
    float transmittanceStrength = 10, transmittanceColorExponent = 0;
    float luminosityStrength = 5, luminosityColorExponent = 0;
    std::vector<Target> type = {Target::If_Reflection_Atmo, Target::If_Transmittance_Atmo,
                                Target::If_Transmittance_Sunlight, Target::If_Transmittance_Scene};
    Condition space = Condition::Always;   // seen from high up
    Condition sunset = Condition::Always;  // the sun is low
    static const FieldList& Fields();

    // Linear light. `space` is 0 at the sea and 1 high up, `sunset` is 1 − the sine of the sun's height.
    static glm::vec4 Evaluate(const std::vector<ColorOverwrite>& rules, Target target, bool withStrength, float space,
                              float sunset);
};
template <> struct TextForm<ColorOverwrite::Target> {
    static std::string Write(ColorOverwrite::Target target);
    static ColorOverwrite::Target Read(std::string_view text);
};
template <> struct TextForm<ColorOverwrite::Condition> {
    static std::string Write(ColorOverwrite::Condition condition);
    static ColorOverwrite::Condition Read(std::string_view text);
};

struct AtmosphereRules {
    float atmosphereScale = 0.1f;  // how thick the air is
    float densityFalloff = 0.25f;
    bool doSceneTransmittancePass = false;  // what lies behind the air is dimmed before the air's own light is added
    std::vector<int> opticalDepthSize = {128, 128};
    std::vector<int> fullSkySize = {128, 128, 16};
    float horizonConcentration = 1.5f, horizonPivot = 0.35f;  // where the sky tables are fine
    std::vector<ColorOverwrite> transmittanceOverwrites;
    float ambientLight_Strength_Models = 1, ambientLight_Saturation_Models = 1;
    float ambientLight_Strength_Terrain = 1, ambientLight_Saturation_Terrain = 1;
    static const FieldList& Fields();
};
