// How the game's own code pushes bodies. What is not a number is reported and left out.
// World axes; tonnes and kilonewtons.
#pragma once

#include "engine/physics/RigidBody.h"

class SafeForce {
public:
    static void AddForce(RigidBody& body, const Double3& force, ForceMode mode = ForceMode::Force);
    static void AddForceAtPosition(RigidBody& body, const Double3& force, const Double3& point,
                                   ForceMode mode = ForceMode::Force);
    static void AddRelativeTorque(RigidBody& body, const Double3& torque, ForceMode mode);  // in the body's axes
    static bool HasNaN(const Double3& v);  // and tells the player when it has
};
