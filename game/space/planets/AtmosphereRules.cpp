/*
 * Translates the rules' enums to and from their names in the file, and blends the colour rules
 * into one value for a given target. Evaluate walks the rules in order, weighs each by height and
 * sunset, and paints it over what came before, so the order of the list changes the result.
 */
#include "game/space/planets/AtmosphereRules.h"

#include <algorithm>
#include <glm/exponential.hpp>

DEFINE_FIELDS(ColorOverwrite, info, enabled, color, transmittanceStrength, transmittanceColorExponent,
              luminosityStrength, luminosityColorExponent, type, space, sunset)
DEFINE_FIELDS(AtmosphereRules, atmosphereScale, densityFalloff, doSceneTransmittancePass, opticalDepthSize, fullSkySize,
              horizonConcentration, horizonPivot, transmittanceOverwrites, ambientLight_Strength_Models,
              ambientLight_Saturation_Models, ambientLight_Strength_Terrain, ambientLight_Saturation_Terrain)

namespace {
// In the order of the Target enum: writing indexes this table by the enum value, and reading casts
// the index back.
constexpr std::string_view targets[] = {"If_Reflection_Atmo", "If_Transmittance_Atmo", "If_Transmittance_Sunlight",
                                        "If_Transmittance_Scene"};
// Same order as the Condition enum, for the same reason.
constexpr std::string_view conditions[] = {"Always", "If_True", "If_False"};

// An unknown name throws rather than falling back to some default rule.
template <std::size_t count> int Find(const std::string_view (&names)[count], std::string_view name) {
    const auto found = std::find(std::begin(names), std::end(names), name);
    if (found == std::end(names)) throw JsonError("\"" + std::string(name) + "\" is not known here");
    return int(found - std::begin(names));
}

// Conditions are shares, not switches: with a value of 0.3, If_True weighs 0.3 and If_False 0.7.
float Weight(ColorOverwrite::Condition condition, float value) {
    if (condition == ColorOverwrite::Condition::Always) return 1;
    return condition == ColorOverwrite::Condition::If_True ? value : 1 - value;
}
}

std::string TextForm<ColorOverwrite::Target>::Write(ColorOverwrite::Target target) {
    return std::string(targets[int(target)]);
}
ColorOverwrite::Target TextForm<ColorOverwrite::Target>::Read(std::string_view text) {
    return ColorOverwrite::Target(Find(targets, text));
}
std::string TextForm<ColorOverwrite::Condition>::Write(ColorOverwrite::Condition condition) {
    return std::string(conditions[int(condition)]);
}
ColorOverwrite::Condition TextForm<ColorOverwrite::Condition>::Read(std::string_view text) {
    return ColorOverwrite::Condition(Find(conditions, text));
}

glm::vec4 ColorOverwrite::Evaluate(const std::vector<ColorOverwrite>& rules, Target target, bool withStrength,
                                   float space, float sunset) {
    // Sunset counts from 0.76 and fully from 0.96; at 0.86 it is 4.3 - 3.8 = 0.5. In terms of the
    // sun's height, its sine falls from 0.24 to 0.04.
    const float low = std::clamp(sunset * 5 - 3.8f, 0.0f, 1.0f);
    const bool shines = target == Target::If_Reflection_Atmo;
    glm::vec4 result(0);
    for (const ColorOverwrite& rule : rules) {
        if (!rule.enabled || std::find(rule.type.begin(), rule.type.end(), target) == rule.type.end()) continue;
        // The weaker condition decides: weights of 0.7 and 0.4 give 0.4, and a rule with either at
        // 0 adds nothing.
        const float weight = std::clamp(std::min(Weight(rule.space, space), Weight(rule.sunset, low)), 0.0f, 1.0f);
        const float strength = !withStrength ? 1 : shines ? rule.luminosityStrength : rule.transmittanceStrength;
        const float exponent = shines ? rule.luminosityColorExponent : rule.transmittanceColorExponent;
        const glm::vec4 colour = rule.color.Linear();
        // An exponent of 0 leaves the colour unchanged; a positive one lifts strong channels more
        // than weak ones, which deepens the tint.
        const glm::vec3 light = glm::vec3(colour) * glm::exp(glm::vec3(colour) * exponent);
        // Moves the result towards this rule by its weight: from 4 towards 10 at 0.5 gives 7, and
        // a weight of 1 wipes out all earlier rules. Alpha is scaled by the strength too.
        result += (glm::vec4(light, colour.w) * strength - result) * weight;
    }
    return result;
}
