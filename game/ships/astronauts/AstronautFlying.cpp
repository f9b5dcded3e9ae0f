// The jetpack flight of an astronaut.
#include <algorithm>

#include "engine/frame/Clock.h"
#include "game/ships/astronauts/AstronautSurroundings.h"
#include "game/ships/astronauts/JetpackThrusters.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/TargetQueries.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/Navigation.h"
#include "game/space/world/SafeForce.h"
#include "game/space/world/WorldView.h"

namespace {
constexpr double turnRate = 150;      // degrees a second
constexpr double rocketReach = 1000;  // metres within which he matches the speed of a rocket

// Null when there is no navigation or when the target is something other than a rocket, such as a
// planet.
Rocket* TargetRocket() {
    return Navigation::main ? dynamic_cast<Rocket*>(Navigation::main->target.Value().get()) : nullptr;
}

// Compares places in the solar system, so rockets around other bodies are measured rightly too.
// Rockets that aren't loaded are passed over, and of two equally near the first one stays. Null
// when none lies within reach.
Rocket* GetNearestRocket(const Player& from) {
    const Double3 here = from.location->GetSolarSystemPosition();
    Rocket* nearest = nullptr;
    double shortest = rocketReach;
    for (Rocket* rocket : WorldSimulation::main->rockets()) {
        if (!rocket->IsLoaded()) continue;
        const double distance = Double3::Distance(rocket->location->GetSolarSystemPosition(), here);
        if (distance > shortest || (nearest && distance == shortest)) continue;
        nearest = rocket;
        shortest = distance;
    }
    return nearest;
}

// Also of one that follows its orbit
Double3 VelocityInScene(const Rocket& rocket) {
    // Without physics its speed comes from its location, turned into the frame the view uses, so
    // that it can be compared with a body's velocity in the scene.
    if (rocket.PhysicsMode()) return rocket.Velocity();
    return WorldView::FromPlanet_Vel(
        rocket.location->ToTargetRelative_Vel(WorldView::main->viewLocation.surfaceRelative));
}

// Each axis is limited by itself, so a slanting thrust may be longer than 1, up to about 1.73.
Double3 Clamped(const Double3& v) {
    return {std::clamp(v.x, -1.0, 1.0), std::clamp(v.y, -1.0, 1.0), std::clamp(v.z, -1.0, 1.0)};
}
}

// Adds up what the keys ask and what matching speed needs, limits the sum, pays for it in fuel and
// only then pushes. Returns whether any thrust worth the name remained.
bool Astronaut_EVA::Fly(const Surroundings& now, float vacuum) {
    const Transform& body = rb->transform();
    // On the ground or in a hop the jetpack pushes only along his body's up axis; moving sideways
    // is left to his legs.
    const bool isFree = now.inAir && now.animation != AstronautAnimator::AnimState::JumpWalk;
    const Double3 aside = isFree ? body.DirectionToWorld({input.direction.x, 0, input.direction.z}) : Double3::zero;
    Double3 thrust = aside + body.up() * input.direction.y;
    if (now.inAir && input.matchVelocity) thrust += MatchVelocity();
    if (aside.IsLongerThan(0.1)) TurnWhileFlying(now.up);
    // Standing on a planet that pulls harder than the jetpack pushes, he gets no thrust and burns
    // no fuel.
    const bool canLiftHim = now.inAir || location->planet->gravity < jetpackForce;
    thrust = canLiftHim ? Clamped(thrust) : Double3::zero;
    // Fuel is charged for the limited thrust, hence after the clamping. When it is refused, the
    // thrusters still run below, with zero thrust, so that they follow the change.
    if (!jetpack->ConsumeFuel(thrust.magnitude() * jetpackForce * Clock::stepLength)) thrust = Double3::zero;
    SafeForce::AddForce(*rb, thrust * jetpackForce, ForceMode::Acceleration);
    jetpack->RunFixedUpdate(*rb, thrust, vacuum);
    return thrust.IsLongerThan(0.01);
}

Double3 Astronaut_EVA::MatchVelocity() const {
    const Rocket* target = TargetRocket();
    if (!target) target = GetNearestRocket(*this);
    // Without a rocket in reach he brakes towards rest in the scene. Above 1 m/s the thrust is
    // full; below it shrinks with the rest, so 0.3 m/s asks for 0.3 and he settles instead of
    // swinging to and fro.
    const Double3 missing = (target ? VelocityInScene(*target) : Double3::zero) - rb->velocity();
    return missing.IsLongerThan(1) ? missing.normalized() : missing;
}

// Towards the rocket he has chosen, else the way the camera looks
void Astronaut_EVA::TurnWhileFlying(const Double3& up) {
    const Rocket* target = TargetRocket();
    TurnTowards(
        target ? TargetPositions::GetTargetPosition(*this, *target) - rb->transform().position() : View().forward, up,
        turnRate);
}
