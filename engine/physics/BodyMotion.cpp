/*
 * Foretells how a body will move at the end of the step, starting with gravity already added. Push
 * changes only this forecast, not the body, so the next force can be worked out from what At then
 * returns.
 */
#include "engine/physics/BodyMotion.h"

#include <cmath>

#include "engine/frame/Clock.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"

BodyMotion::BodyMotion(const RigidBody& body, const Double3& gravity)
    : mass(body.mass()),
      centre(body.centreOfMass()),
      velocity(body.velocity() + gravity * Clock::stepLength),
      spin(body.angularVelocity()) {
    const Double3 inertia = body.inertia();
    const Transform& frame = body.transform();
    // With these lengths, Turn's sum over the axes is the inverse inertia applied to a torque.
    // Each inertia must be above 0.
    axes[0] = frame.right() / std::sqrt(inertia.x);
    axes[1] = frame.up() / std::sqrt(inertia.y);
    axes[2] = frame.forward() / std::sqrt(inertia.z);
}

void BodyMotion::Push(const Double3& force, const Double3& point) {
    velocity += force * (Clock::stepLength / mass);
    spin += Turn(Double3::Cross(point - centre, force)) * Clock::stepLength;
}

// A wanted change of speed divided by this gives the force for it, if `way` has length 1. Through
// the centre the lever is 0 and only the mass counts.
double BodyMotion::Yield(const Double3& way, const Double3& point) const {
    const Double3 lever = Double3::Cross(point - centre, way);
    return Clock::stepLength * (1 / mass + Double3::Dot(Turn(lever), lever));
}

Double3 BodyMotion::Turn(const Double3& torque) const {
    Double3 turn;
    for (const Double3& axis : axes) turn += axis * Double3::Dot(axis, torque);
    return turn;
}
