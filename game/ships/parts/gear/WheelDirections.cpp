// Which way round the wheels of a rover drive and steer: in the building bay, and when two of them dock.
#include "game/ships/parts/Part.h"
#include "game/ships/parts/gear/WheelModule.h"
#include "game/ships/rockets/Rocket.h"

// The right side of what leads goes ahead; or its front, if the wheel can only roll that way.
void WheelModule::Direct(const Transform& leader, const Double3& centre, const Double3& wayAhead) {
    const bool rollsAcross = std::abs(Double3::Dot(leader.right(), transform().forward())) < 0.5;
    Double3 ahead = rollsAcross ? leader.forward() : leader.right();
    if (Double3::Dot(ahead, wayAhead) < -0.5) ahead = -ahead;
    inverseMotor = Double3::Dot(ahead, transform().forward()) < 0;
    inverseSteer = Double3::Dot(ahead, transform().position() - centre) < 0;
}

void WheelModule::UpdateDirectionsInBuild(const std::vector<Part*>& rover) {
    Double3 weighted;
    double mass = 0;
    for (const Part* part : rover) {
        weighted += part->transform().PointToWorld(Double3(part->centerOfMass)) * part->mass;
        mass += part->mass;
    }
    Direct(rover.front()->transform(), weighted / mass, {});
}

bool WheelModule::IsRover(const Rocket& ship) { return !ship.GetModules<WheelModule>().empty(); }

Double3 WheelModule::WayAhead(const Rocket& rover) {
    Double3 way;
    for (const WheelModule* wheel : rover.GetModules<WheelModule>())
        way += wheel->transform().forward() * (wheel->inverseMotor ? -1 : 1);
    return way.normalized();
}

void WheelModule::UpdateDirectionsInFlight(const Rocket& rover, const Double3& wayAhead) {
    for (WheelModule* wheel : rover.GetModules<WheelModule>())
        wheel->Direct(rover.GetControlTransform()->transform, rover.rb->centreOfMass(), wayAhead);
}
