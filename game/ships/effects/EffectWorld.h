// Moves all that smokes, burns and splashes in a flight: in the steps of the world, with its origin, through its air.
#pragma once

#include "engine/particles/ParticleSystem.h"
#include "engine/tasks/Task.h"
#include "game/space/orbits/Location.h"

class EffectWorld : public Component {
public:
    static inline Ref<EffectWorld> main;  // none: particles move by themselves
    EffectWorld() { main = this; }
    ~EffectWorld() override;

    static ParticleAir AirAt(const Location& view);
    // The scene's axes begin or cease to turn with the ground: places and velocities stay what they were.
    static void TurnIntoFrame(const Location& oldView, const Location& newView);
    static void Clear();  // nothing flies any more; what burns smokes on

    // Solid ground along a way. Ships let it pass; an astronaut in between shields it.
    struct Ground {
        Double3 point, normal;
        bool isNatural = false;  // not built by people
    };
    static std::optional<Ground> FindGround(const Double3& from, const Double3& direction, double length);

    // Linear; none: shaders know it from the pictures of the planet
    static std::optional<Vector3> ColourOf(const Ground& ground);

    void OnStart() override;

private:
    static void Shift(const Double3& way);
    Task<> StepWithBodies();
    void Step(double seconds);
    void FindFloors();

    int steps = 0;
};
