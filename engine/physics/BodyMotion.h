// A body's motion at the end of this step, while the forces of its feet or wheels are worked out: each answers to what
// the others leave.
#pragma once

#include "engine/math/Double3.h"

class RigidBody;

class BodyMotion {
public:
    BodyMotion(const RigidBody& body, const Double3& gravity);

    Double3 At(const Double3& point) const { return velocity + Double3::Cross(spin, point - centre); }
    void Push(const Double3& force, const Double3& point);
    // How fast a point moves along `way` after a force of 1 along it
    double Yield(const Double3& way, const Double3& point) const;

private:
    Double3 Turn(const Double3& torque) const;

    double mass;
    Double3 centre, velocity, spin;
    Double3 axes[3];  // the body's own, each divided by the root of its inertia
};
