/*
 * Works out how loud surroundings and wind are at a place, and reads a planet's audio settings.
 */
#include "game/tools/audio/PlanetAudioData.h"

#include <algorithm>
#include <cmath>

#include <nlohmann/json.hpp>

#include "engine/files/Files.h"
#include "engine/log/Log.h"

float EnvironmentSound::Evaluate(float distance) const {
    return maxDistance > 0 ? std::clamp(1 - distance / maxDistance, 0.0f, 1.0f) : 0;
}

float WindZone::Evaluate(float height) const {
    // A zone from 1000 to 3000 is full at 2000 and half at 2500. One without height gives 0 before
    // anything is divided.
    const float half = (heightEnd - heightStart) / 2, distance = std::abs(height - (heightStart + half));
    return distance < half ? 1 - distance / half : 0;
}

PlanetAudioData PlanetAudioData::Of(const std::string& planet) {
    PlanetAudioData data;
    try {
        const Json all = ParseJson(Files::ReadText(Files::Content() / "planets" / (planet + ".json")));
        // Without an audio part the defaults stay, and nothing is logged.
        if (const Json* audio = json::Find(all, "audio")) Fields().Read(*audio, &data);
    } catch (const std::exception& problem) { Log::Warning(planet + ", audio: " + problem.what()); }
    return data;
}
