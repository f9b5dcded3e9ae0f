// How a rover is driven: its wheels obey, and it stays on them or gets back.
#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/math/Directions.h"
#include "game/ships/parts/gear/WheelModule.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketControl.h"
#include "game/space/planets/Planet.h"
#include "game/space/world/ObjectPhysics.h"

namespace {
constexpr double standing = 1;        // m/s: who is slower and asks for nothing isn't driving any more
constexpr double leap = 2;            // seconds: so long after the last touch it still is one over a bump
constexpr double steepestLean = 15;   // degrees that are left to the driver
constexpr double liftingShare = 0.8;  // of its weight, at the length of its radius
constexpr double fastestLifting = 1;  // radians a second
}

void RocketControl::ApplyRoverControl() {
    rover = {inputAxis_Rover.x, inputAxis_Rover.y};
    if (isPhysicsStep && IsDriving()) StayOnWheels();
}

// It begins with a key on the ground and ends where it stands, or with the first engine: what lands on wheels or takes
// off from them keeps the lean that its pilot gives it.
bool RocketControl::IsDriving() {
    const Location place = rocket->location->Value();
    // Higher up, what touches it is a stage that it let go.
    const bool isLow = place.HeightAboveGround() < ObjectPhysics::highestRoof;
    if (rocket->IsTouching() && isLow) lastOnGround = Clock::time;
    const bool isAsked = inputAxis_Rover != Vector2(0);
    const bool rolls = place.GetVel_TargetRelative(true).IsLongerThan(standing);
    const bool mayDrive = Clock::time < lastOnGround + leap && !rocket->HasBurningEngines();
    return isDriving = mayDrive && (isAsked || (isDriving && rolls));
}

void RocketControl::StayOnWheels() {
    Double3 wheelsUp;
    for (const WheelModule* wheel : rocket->GetModules<WheelModule>()) wheelsUp += wheel->up();
    const Double3 up = rocket->location->pos.normalized(), axis = Unit(Double3::Cross(wheelsUp, up));
    const double lean = AngleBetween(wheelsUp, up) - steepestLean;
    if (axis == Double3::zero || lean <= 0) return;
    const Double3 wanted = axis * std::min(lean / 20, fastestLifting);
    const Double3 needed = ScaleByInertia(wanted - Double3::ProjectOnPlane(AngularVelocity(), up));
    const double weight = rocket->rb->mass() * rocket->location->planet->GetGravity(rocket->location->Radius());
    const double most = liftingShare * weight * rocket->radius * deltaTime;
    ApplyAngularImpulse(needed.IsLongerThan(most) ? Unit(needed) * most : needed);
}
