/*
 * Builds three directions at right angles from a position and a velocity, and uses them to turn a
 * pilot's change of speed into a vector and back. Seen from a target, the same is done with the
 * differences of both.
 */
#include "game/space/planning/LocalDeltaV.h"

#include "game/space/planets/Planet.h"

namespace {
// Zero when both point the same way: what rounding leaves of their cross product has no meaning.
Double3 Across(const Double3& a, const Double3& b) {
    const Double3 across = Double3::Cross(a, b);
    // The bound is on the squared sine, so directions within about 1e-12 radians count as the
    // same.
    return across.sqrMagnitude() > 1e-24 * a.sqrMagnitude() * b.sqrMagnitude() ? across.normalized() : Double3::zero;
}

OrbitalFrame FrameOf(const Double3& pos, const Double3& vel) {
    const Double3 prograde = vel.normalized(), up = Across(pos, vel);
    // With pos along x and vel along y, up is z, normal is -z and radial is -x, towards the
    // planet. In a straight fall normal and radial are zero, and those parts of a burn drop out.
    return {prograde, -up, Across(up, prograde)};
}
}

Vector3 LocalDeltaV::GetWorldDeltaV(const Location& location) const {
    const OrbitalFrame frame = GetOrbitalFrame(location);
    return frame.prograde * prograde + frame.normal * normal + frame.radial * radial;
}

LocalDeltaV LocalDeltaV::FromWorldDeltaV(const Vector3& deltaV, const Location& location) {
    const OrbitalFrame frame = GetOrbitalFrame(location);
    return {glm::dot(deltaV, frame.prograde), glm::dot(deltaV, frame.normal), glm::dot(deltaV, frame.radial)};
}

double LocalDeltaV::magnitude() const { return glm::length(Vector3(prograde, normal, radial)); }

OrbitalFrame LocalDeltaV::GetOrbitalFrame(const Location& location) { return FrameOf(location.pos, location.vel); }

OrbitalFrame LocalDeltaV::GetOrbitalFrame_TargetRelative(const Location& own, const Location& anyTarget) {
    const Location target = anyTarget.SeenFrom(*own.planet, own.surfaceRelative);
    OrbitalFrame frame = FrameOf(own.pos - target.pos, own.vel - target.vel);
    frame.toTarget = (target.pos - own.pos).normalized();
    return frame;
}
