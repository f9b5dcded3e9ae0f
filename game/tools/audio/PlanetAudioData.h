// What a place sounds like: the "audio" of a file in content/planets. A planet without it is silent.
#pragma once

#include "game/tools/audio/AudioClip.h"

// Loudest at no distance, gone at the greatest.
struct EnvironmentSound {
    AudioClip clip;
    float maxDistance = 500;  // metres
    FIELDS(EnvironmentSound, clip, maxDistance)

    float Evaluate(float distance) const;  // 0 to 1
};

// Blows between two heights above the ground, strongest in the middle.
struct WindZone {
    AudioClip clip;
    float heightStart = 0, heightEnd = 0;  // metres
    FIELDS(WindZone, clip, heightStart, heightEnd)

    float Evaluate(float height) const;
};

struct PlanetAudioData {
    EnvironmentSound surfaceAmbience, waterAmbience;
    WindZone windZone;
    FIELDS(PlanetAudioData, surfaceAmbience, waterAmbience, windZone)

    static PlanetAudioData Of(const std::string& planet);
};
