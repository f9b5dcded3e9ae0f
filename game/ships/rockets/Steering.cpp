// Reaction wheels, engine gimbals and thrusters, worked together.
#include "engine/frame/Clock.h"
#include "engine/math/Directions.h"
#include "engine/math/Motion.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/engines/RcsModule.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketControl.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/space/world/SafeForce.h"

namespace {
constexpr double deadZone = 0.5;           // degrees: close enough to a direction
constexpr double mostGimbal = 3;           // degrees
constexpr double gimbalSpeed = 30;         // degrees a second
constexpr double leastThrusterUse = 0.25;  // of a thruster's push that must go the wanted way
}

Double3 RocketControl::AngularVelocity() const {
    return isPhysicsStep ? rocket->rb->angularVelocity() : rocket->physics->RailsAngularVelocity();
}

// Takes a world vector and returns one in the rocket's own axes. Applied to a change of spin it
// gives the impulse needed: 1 rad/s about local y with an inertia of (10, 2, 10) takes (0, 2, 0).
Double3 RocketControl::ScaleByInertia(const Double3& v) const {
    return Scale(rocket->rb->transform().VectorToLocal(v), rocket->rb->inertia());
}

// A held stick pushes for as long as it is held: in time warp too, or a touch would end in a mad spin.
void RocketControl::RotateAroundAxis(const Double3& axis) {
    const double held = isPhysicsStep ? deltaTime : Clock::frameStep;
    ApplyAngularImpulse(Unit(ScaleByInertia(axis)) * totalTorque * held);
    if (isPhysicsStep) DriveGimbalsAndThrusters(axis, 1, {}, 0);
}

void RocketControl::KillRotation(double strength) {
    ChangeAngularVelocity(-AngularVelocity(), deltaTime * totalTorque * 0.5 * strength, {}, 0);
}

// It stops turning, then turns faster and slower again.
double RocketControl::TimeToFace(double angle, double acceleration) const {
    // Each half of the turn takes sqrt(angle / acceleration). Spinning at 0.2 rad/s, with 0.1
    // rad/s² and 0.4 rad to go, it needs 2 + 4 = 6 s. Without torque the result is infinite or
    // NaN, which is never below deltaTime, so such a ship isn't snapped round.
    return AngularVelocity().magnitude() / acceleration + 2 * std::sqrt(angle / acceleration);
}

void RocketControl::TurnTowards(const Double3& side, const Double3& direction, const Double3& translation,
                                double translationStrength, double strength) {
    const Double3 wanted = Unit(direction);
    const Double3 axis = Unit(Double3::Cross(side, wanted));
    // In radians, and 0 inside the dead zone, where in a physics step top becomes 0 and the ship
    // just stops turning.
    const double angle = std::max(0.0, AngleBetween(wanted, side) - deadZone) * degrees;
    double speed = 0;
    if (axis != Double3::zero) {
        double acceleration = totalTorque / ScaleByInertia(axis).magnitude();
        if (isPhysicsStep) acceleration = std::max(acceleration, measuredAcceleration);
        else if (TimeToFace(angle, acceleration * strength) < deltaTime)  // time warp may pass hours in a frame
            return rocket->physics->FaceOnRails(FromTo(side, wanted));
        // Without wheels nothing is known yet of what gimbals and thrusters can do: try them.
        if (acceleration == 0 && isPhysicsStep && angle > 0)
            return DriveGimbalsAndThrusters(axis, 1, translation, translationStrength);
        // The highest speed from which it can still stop in time
        const double top = std::min(std::sqrt(2 * acceleration * angle), angle / deltaTime * 0.25);
        // A speed between half of top and top is kept, which spares needless pushes: with a top of
        // 0.3, a turn at 0.2 stays, 0.1 rises to 0.15 and 0.4 falls to 0.3. The second limit in
        // top, a quarter of the angle per step, keeps small angles from being overshot.
        speed = std::clamp(Double3::Dot(axis, AngularVelocity()), top / 2, top);
    }
    ChangeAngularVelocity(axis * speed - AngularVelocity(), totalTorque * strength * deltaTime, translation,
                          translationStrength);
}

// The wheels do what they can, gimbals and thrusters the rest.
void RocketControl::ChangeAngularVelocity(const Double3& change, double wheelLimit, const Double3& translation,
                                          double translationStrength) {
    const Double3 needed = ScaleByInertia(change), axis = Unit(change);
    const double impulse = needed.magnitude();
    const bool wheelsSuffice = wheelLimit >= impulse;
    double use = 0;
    if (!wheelsSuffice && axis != Double3::zero) {
        const double perStep = measuredAcceleration * deltaTime;
        // The part the wheels can't cover, as a share of what full use does per step. With an
        // impulse of 10, a wheel limit of 4, a change of 0.1 and 0.2 per step it is 0.1 * 0.6 /
        // 0.2 = 0.3. Before anything is measured, full use is tried.
        use = perStep > 0 ? std::min(1.0, change.magnitude() * (1 - wheelLimit / impulse) / perStep) : 1;
    }
    // Called even when the wheels suffice: with a zero axis the gimbals swing back, and
    // translation still gets its thrusters.
    if (isPhysicsStep) DriveGimbalsAndThrusters(use > 0 ? axis : Double3::zero, use, translation, translationStrength);
    ApplyAngularImpulse(wheelsSuffice ? needed : Unit(needed) * wheelLimit);
}

void RocketControl::ApplyAngularImpulse(const Double3& localImpulse) {
    if (isPhysicsStep) return SafeForce::AddRelativeTorque(*rocket->rb, localImpulse, ForceMode::Impulse);
    const Double3 inertia = rocket->rb->inertia();
    // On rails the spin is changed directly, so the impulse is divided by the inertia, which
    // undoes ScaleByInertia axis by axis, and turned back to world axes.
    const Double3 change{localImpulse.x / inertia.x, localImpulse.y / inertia.y, localImpulse.z / inertia.z};
    rocket->physics->TurnFasterOnRails(rocket->rb->transform().VectorToWorld(change));
}

void RocketControl::DriveGimbalsAndThrusters(const Double3& axis, double use, const Double3& translation,
                                             double translationStrength) {
    driven = true;
    // Has to come before the next lines, which overwrite the spin, step and use of last time that
    // it compares with.
    UpdateMeasuredAcceleration();
    lastAngularVelocity = AngularVelocity();
    lastDeltaTime = deltaTime;
    lastGimbalUse = use;
    const Double3 torque = Unit(rocket->rb->transform().VectorToWorld(ScaleByInertia(axis))) * use;
    DriveGimbals(torque);
    DriveThrusters(torque, translation, translationStrength);
}

void RocketControl::UpdateMeasuredAcceleration() {
    // Scaled up to full use: 0.01 rad/s gained at use 0.5 in 0.02 s makes 1 rad/s². After a step
    // with no use the old value stays.
    if (lastGimbalUse > 0 && lastDeltaTime > 0)
        measuredAcceleration = (AngularVelocity() - lastAngularVelocity).magnitude() / lastGimbalUse / lastDeltaTime;
}

void RocketControl::DriveGimbals(const Double3& torque) {
    const Double3 centre = rocket->rb->centreOfMass();
    for (EngineModule* engine : rocket->GetModules<EngineModule>()) {
        if (!engine->gimbal) continue;
        Transform& gimbal = engine->gimbal->transform;
        double x = 0, z = 0;
        if (engine->isOn) {
            // The dot product lies between -1 and 1 times use, so mostGimbal bounds the angle. An
            // engine that is off keeps 0 and swings back to the middle.
            const Double3 arm = centre - gimbal.position();
            x = Double3::Dot(torque, Unit(Double3::Cross(gimbal.forward(), arm))) * mostGimbal;
            z = Double3::Dot(torque, Unit(Double3::Cross(arm, gimbal.right()))) * mostGimbal;
        }
        const Double3 now = ToEuler(gimbal.localRotation());
        const double step = gimbalSpeed * deltaTime;
        if (now.x == 0 && now.z == 0 && x == 0 && z == 0) continue;
        gimbal.SetLocalRotation(FromEuler({MoveTowardsAngle(now.x, x, step), 0, MoveTowardsAngle(now.z, z, step)}));
    }
}

void RocketControl::DriveThrusters(const Double3& torque, const Double3& translation, double translationStrength) {
    const Double3 centre = rocket->rb->centreOfMass(), wantedTurn = Unit(torque);
    const double use = torque.magnitude();
    const bool on = rocket->throttle.RCSOn();
    for (RcsModule* module : rocket->GetModules<RcsModule>())
        for (Thruster& thruster : module->thrusters) {
            // Set first, so that switching RCS off also stops thrusters that were firing.
            thruster.throttle = 0;
            if (!on || !thruster.effect) continue;
            const Double3 force = thruster.WorldForceDirection();
            const double turn =
                Double3::Dot(wantedTurn, Unit(Double3::Cross(thruster.WorldPosition() - centre, force)));
            const double push = Double3::Dot(translation, force);
            double throttle = turn > leastThrusterUse ? turn * use : 0;
            // The stronger wish counts, not the sum: 0.4 for the turn and 0.9 for the push give
            // 0.9.
            if (push > leastThrusterUse) throttle = std::max(throttle, push * translationStrength);
            thruster.throttle = float(std::clamp(throttle, 0.0, 1.0));
        }
}
