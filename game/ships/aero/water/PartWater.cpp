/*
 * Lets water carry and brake a body through one part. CreateColliders adds up the part's full
 * volume; ApplyForces compares the submerged volume with it, then pushes and brakes at the centre
 * of what is under water. It returns the submerged volume, or 0 without touching the body when the
 * part is dry.
 */
#include "game/ships/aero/water/PartWater.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"
#include "game/space/world/SafeForce.h"

namespace {
constexpr double thickness = 0.6;  // of water, for drag
constexpr double calming = 0.1;    // of its spin, each second

// The push at a point that gives the body there a speed of 1 along the way.
double PushForSpeed(const RigidBody& body, const Double3& point, const Double3& way) {
    const Double3 arm = point - body.centreOfMass(), inertia = body.inertia();
    // Turned into the body's own axes, because the inertia is given for each of those.
    const Double3 twist = body.transform().DirectionToLocal(Double3::Cross(arm, way));
    const auto gives = [](double turn, double weight) { return weight > 0 ? turn * turn / weight : 0; };
    const double turning = gives(twist.x, inertia.x) + gives(twist.y, inertia.y) + gives(twist.z, inertia.z);
    // At the centre of mass this is the plain mass. Off centre the body also turns and yields more
    // easily: mass 2 with a turning term of 0.5 gives 1 / (0.5 + 0.5) = 1.
    return 1 / (1 / body.mass() + turning);
}
}

void PartWater::CreateColliders(const std::vector<ColliderMesh>& solids) {
    waterColliders.clear();
    totalVolume = 0;
    for (const ColliderMesh& solid : solids) totalVolume += waterColliders.emplace_back(solid).Volume();
}

float PartWater::ApplyForces(const WaterSurface& surface, RigidBody& body, float mass, float density,
                             const Double3& gravity) const {
    float submerged = 0;
    Double3 centre;
    for (const WaterCollider& one : waterColliders) {
        const auto [volume, middle] = one.ComputeSubmersion(surface);
        submerged += volume;
        centre += middle * volume;
    }
    if (submerged <= 0 || totalVolume <= 0) return 0;
    centre /= submerged;

    // Half submerged, with mass 2 and density 0.5, the factor is 0.5 * 2 / 0.5 = 2: just the
    // part's weight, so it floats there.
    SafeForce::AddForceAtPosition(body, -gravity * (submerged / totalVolume * mass / density), centre);

    // Water brakes at once, part after part: light ones must stop, not be thrown back.
    const Double3 speed = body.VelocityAt(centre);
    if (const double fast = speed.magnitude(); fast > 0) {
        const Double3 way = speed / fast;
        const double brake = std::pow(fast, 1.5) * submerged * thickness * Clock::stepLength;
        // The cap is the impulse that just stops this point, however large the drag.
        SafeForce::AddForceAtPosition(body, -way * std::min(brake, fast * PushForSpeed(body, centre, way)), centre,
                                      ForceMode::Impulse);
    }
    body.SetAngularVelocity(body.angularVelocity() * (1 - calming * Clock::stepLength));
    return submerged;
}
