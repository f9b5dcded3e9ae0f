#include "game/space/world/SafeForce.h"

#include <cmath>

#include "engine/log/Log.h"
#include "game/tools/ui/MsgDrawer.h"

bool SafeForce::HasNaN(const Double3& v) {
    const bool broken = std::isnan(v.x) || std::isnan(v.y) || std::isnan(v.z);
    if (broken) MsgDrawer::ShowMsg("Vector has NaN values");
    return broken;
}

void SafeForce::AddForce(RigidBody& body, const Double3& force, ForceMode mode) {
    if (HasNaN(force)) Log::Error("Nan force");
    else body.AddForce(force, mode);
}

void SafeForce::AddForceAtPosition(RigidBody& body, const Double3& force, const Double3& point, ForceMode mode) {
    if (HasNaN(force) || HasNaN(point)) Log::Error("Nan force at position");
    else body.AddForceAt(force, point, mode);
}

void SafeForce::AddRelativeTorque(RigidBody& body, const Double3& torque, ForceMode mode) {
    if (!HasNaN(torque)) body.AddLocalTorque(torque, mode);
}
