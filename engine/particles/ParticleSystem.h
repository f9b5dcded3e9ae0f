// Many small things that fly off from one place: smoke, sparks, drops. Cameras that show their depth see them.
// Everything can be changed at any time; what already flies keeps what it was born with.
//
//   ParticleSystem& sparks = object.Add<ParticleSystem>();
//   sparks.look.sprite = ParticleLook::Sprite::Glow;
//   sparks.speed = {5, 12};
//   sparks.Emit(30);
#pragma once

#include <optional>
#include <vector>

#include "engine/math/Rotation.h"
#include "engine/particles/ParticleLook.h"
#include "engine/particles/ParticleSource.h"
#include "engine/scene/ComponentType.h"

struct Particle {
    Double3 position, velocity;   // in the scene
    float age = 0, lifetime = 1;  // seconds
    float size = 1;               // width at birth, metres
    float turn = 0, spin = 0;     // radians, and a second
    float variant = 0;            // of the sprite, 0 to 1
};

// What surrounds all particles: gravity pulls, air carries along. Where nobody says more, it is a workshop on Earth.
struct ParticleAir {
    double density = 0.001;       // tonnes per m³; below `vacuum` there is none
    Double3 gravity{0, -9.8, 0};  // m/s²
    Double3 wind;                 // how the air moves in the scene
    static constexpr double vacuum = 1e-5;
};

class ParticleSystem : public Component {
public:
    static constexpr int callOrder = 30000;  // last: when everything stands where the picture shows it

    // What comes. Metres and seconds; an object of scale s has everything s times as large, speeds and lives √s times.
    float rate = 0;  // a second
    struct Burst {
        float time = 0;
        int count = 0;
    };
    std::vector<Burst> bursts;
    Span lifetime{1}, delay{0}, size{1}, speed{0};
    float spin = 20;  // most degrees a second, either way
    ParticleSource source;
    double duration = 5;  // of one round
    bool loops = false;
    enum class WhenDone { Stay, Destroy } whenDone = WhenDone::Stay;  // the object, with its last particle

    // How it looks
    ParticleLook look;
    float cover = 1;                      // times that of the look
    std::optional<Vector3> groundColour;  // linear; none: that of the planet, as shaders find it

    // How it flies
    float drag = 0;    // × density = share of its speed that it loses in each metre
    float weight = 0;  // share of gravity in air; where there is none, everything falls
    Double3 carrier;   // velocity of what makes them, and which they begin with
    struct Floor {
        Double3 point, normal;
    };
    std::optional<Floor> floor;  // what would sink through rebounds with a fifth of its speed
    static inline ParticleAir air;

    void Play();
    void Stop();           // none come any more; those that fly live on
    void Emit(int count);  // so many at once, playing or not
    void Clear();
    bool IsPlaying() const { return playing; }
    bool IsDone() const { return !playing && flying.empty(); }

    bool advancesItself = true;  // in scaled time; else somebody calls:
    void Advance(double seconds);

    // Moves with another object and outlives it. What it lays stays where the air is, as far as there is some.
    void Follow(const SceneObject& leader, const Double3& offset = {}, const Rotation& turn = NoRotation());

    std::vector<Particle>& particles() { return flying; }  // oldest first
    static const std::vector<ParticleSystem*>& All();
    // With the scene's origin: first the turn about it, then the shift. A frame that turns, too, adds
    // `speed` and, for each place, spin × place to all velocities.
    static void MoveAll(const Double3& shift, const Rotation& turn = NoRotation(), const Double3& speed = {},
                        const Double3& spin = {});
    static constexpr int most = 600;  // that are drawn at once
    static void ForgetOldest(int most);

    void OnEnabled() override;
    void OnDisabled() override;  // what flies goes
    void OnLateFrame() override;

private:
    struct Step;
    void MoveParticles(double seconds);
    template <bool hasAir, bool hasFloor> bool MoveEach(const Step& step);  // whether some have ended
    void EmitDuring(double seconds);
    void Begin(double ago);
    void KeepWithLeader();
    void EndWhenDone();

    std::vector<Particle> flying;
    bool playing = false;
    double playTime = 0, owed = 0;  // owed: part of a particle
    Double3 placeBefore;            // of the object, when it was last advanced
    Ref<const SceneObject> leader;
    bool follows = false;
    Double3 leaderOffset;
    Rotation leaderTurn = NoRotation();
};
