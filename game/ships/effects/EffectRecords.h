// What content/effects/effects.json says of every flame, smoke and spray. Names lead to records; a name without one
// is logged once, and shows nothing.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/ships/effects/flames/FlameParticle.h"

// A colour, how bright, how far it reaches in metres; `last`: how far below the nozzle it stands, or the seconds in
// which it dies away.
struct GlowRecord {
    Vector3 colour{1};  // linear
    float strength = 0, range = 0, last = 0;
};

// The fire of one nozzle. Lengths count in its radii; pairs are for thick air and vacuum.
struct FlameRecord {
    float radius = 0.1f;  // metres
    Vector2 length{1}, width{1};
    glm::vec4 diamonds{1, 0, 1, 1};              // spacing, strength, fading from one to the next, slimness
    Vector3 core{1}, body{1}, edge{1}, thin{1};  // linear
    std::optional<GlowRecord> glow;
};

// One kind of particles
struct SystemRecord {
    float rate = 0;
    std::vector<ParticleSystem::Burst> bursts;
    Span life{1}, size{1}, speed{0};
    ParticleSource source;
    float drag = 0, gravity = 0, spin = 20;
    std::optional<Vector2> vacuum;  // expansions at which it is gone and at which it shows fully
    ParticleLook look;

    void SetUp(ParticleSystem& system) const;
};

struct EffectRecord {
    std::vector<std::string> systems, space;  // space: in a vacuum, if that differs
    float duration = 5;
    bool loop = false;
    std::optional<Vector2> shake;  // strength, duration
    std::optional<GlowRecord> light;
    std::optional<Vector2> gradualBursts;  // counts for the effect values 0 and 1
    float splashScale = 1, emission = 0;
    std::string audioClip;
};

struct EffectRecords {
    std::map<std::string, FlameRecord, std::less<>> flames;
    std::map<std::string, SystemRecord, std::less<>> systems;
    std::map<std::string, EffectRecord, std::less<>> effects;
    std::map<std::string, FlameParticle, std::less<>> trails;   // how systems follow a flame
    std::map<std::string, Vector3, std::less<>> groundColours;  // by planet, and of the pads
    Vector3 nozzleGlowColor{1};
    float nozzleGlowIntensity = 0;

    static EffectRecords Read(std::string_view json);  // throws with the place of what is wrong
    static const EffectRecords& Main();                // of the game; empty when the file can't be read

    static const FlameRecord* Flame(std::string_view name);
    static const SystemRecord* System(std::string_view name);
    static const EffectRecord* Effect(std::string_view name);
};
