/*
 * Reads a planet's scatter list from JSON and makes one GroundObjectScatter for each level of
 * detail. ReadScatter fills in what the levels of an object have in common; ReadPlanet then copies
 * that for each level with its own meshes and distances. Optional keys that are absent keep the
 * struct's defaults, absent required ones throw, and a failure within an object is passed on with
 * the planet and the object's name.
 */
#include "game/space/terrain/scatter/GroundObjectScatter.h"

#include <nlohmann/json.hpp>

DEFINE_FIELDS(GroundObjectLook, upright, foot, spread, soft, thinning, shadows, tint)

std::vector<GroundObjectNoiseLayer> GroundObjectNoiseLayer::MakeLayers(int count) {
    std::vector<GroundObjectNoiseLayer> layers;
    GroundObjectNoiseLayer layer;
    // The first layer has the defaults and the next ones halve: a count of 4 gives scales 1000,
    // 500, 250, 125 with amplitudes 1, 0.5, 0.25, 0.125. A count of 0 or less gives none.
    for (; count > 0; --count, layer.scale /= 2, layer.amplitude /= 2) layers.push_back(layer);
    return layers;
}

namespace {
// Points joined by straight lines
Curve CurveOf(const Json& points) {
    Curve curve;
    for (const Json& point : points) curve.keys.push_back({point.at(0), point.at(1), 0, 0});
    for (std::size_t i = 1; i < curve.keys.size(); ++i) {
        Curve::Key &a = curve.keys[i - 1], &b = curve.keys[i];
        // Both ends get the slope of the line between them: (0, 0) to (0.5, 1) gives 2.
        // Neighbouring points need different times, as their distance is the divisor.
        a.slopeOut = b.slopeIn = (b.value - a.value) / (b.time - a.time);
    }
    return curve;
}

GroundObjectScatter ReadScatter(const Json& json) {
    GroundObjectScatter scatter;
    scatter.name = json.at("name");
    GroundObjectLook::Fields().Read(json.at("instancingMaterial"), &scatter.instancingMaterial);
    const std::pair<const char*, float GroundObjectScatter::*> numbers[] = {
        {"scaleMin", &GroundObjectScatter::scaleMin},
        {"scaleMax", &GroundObjectScatter::scaleMax},
        {"maxSlope", &GroundObjectScatter::maxSlope},
        {"heightOffset", &GroundObjectScatter::heightOffset},
        {"randomTilt", &GroundObjectScatter::randomTilt},
        {"samplesSeparation", &GroundObjectScatter::samplesSeparation},
        {"samplesMaxOffset", &GroundObjectScatter::samplesMaxOffset}};
    for (const auto& [name, field] : numbers)
        if (const Json* value = json::Find(json, name)) scatter.*field = *value;
    scatter.samplesOffsetDistribution = Curve::Linear(0, 0, 1, 1);
    if (const Json* curve = json::Find(json, "scaleDistribution")) scatter.scaleDistribution = CurveOf(*curve);
    if (const Json* curve = json::Find(json, "spawnObjectInNoiseDistribution"))
        scatter.spawnObjectInNoiseDistribution = CurveOf(*curve);
    if (const Json* layers = json::Find(json, "noiseLayers")) {
        // A list in the file replaces the four default layers instead of adding to them.
        scatter.noiseLayers.clear();
        for (const Json& layer : *layers) scatter.noiseLayers.push_back({layer.at(0), layer.at(1)});
    }
    for (const auto& [ground, chance] : json.at("grounds").items()) scatter.grounds.emplace_back(ground, chance);
    if (const Json* height = json::Find(json, "aboveSea")) scatter.aboveSea = height->get<float>();
    if (!(scatter.samplesSeparation > 0)) throw JsonError("samplesSeparation: a number above 0 is wanted");
    return scatter;
}
}

std::vector<GroundObjectScatter> GroundObjectScatter::ReadPlanet(const std::string& text, const std::string& planet) {
    const Json all = ParseJson(text);
    const Json* list = json::Find(all, planet);
    // Followed one step only. A name that is not in the file ends like a planet without a list:
    // nothing is strewn.
    if (list && list->is_string()) list = json::Find(all, *list);  // like another planet
    std::vector<GroundObjectScatter> scatters;
    if (!list) return scatters;
    for (const Json& json : *list) try {
            GroundObjectScatter scatter = ReadScatter(json);
            for (const Json& level : json.at("levels")) {
                scatter.meshes = level.at(0).get<std::vector<std::string>>();
                scatter.loadDistance = level.at(1);
                if (scatter.meshes.empty()) throw JsonError("levels: each needs a mesh");
                scatters.push_back(scatter);
                // Each level begins where the one before ends: distances 100 and 400 give 0 to 100
                // and 100 to 400. An object's first level keeps nearest at 0, by which SetPlanet
                // sees where the next object begins.
                scatter.nearest = scatter.loadDistance;
            }
        } catch (const std::exception& problem) {
            throw std::runtime_error(planet + ", " + json.value("name", "?") + ": " + problem.what());
        }
    return scatters;
}
