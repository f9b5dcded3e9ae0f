// Which way round the wheels of a rover drive and steer: in the building bay, and when two of them dock.
#include "game/ships/parts/Part.h"
#include "game/ships/parts/gear/WheelModule.h"
#include "game/ships/rockets/Rocket.h"

void WheelModule::Direct(const Double3& ahead, const Double3& centre) {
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
    Direct(rover.front()->transform().right(), weighted / mass);
}

bool WheelModule::IsRover(const Rocket& ship) { return !ship.GetModules<WheelModule>().empty(); }

// The right side of what it is flown from, as in the bay. Wheels that were set across keep their way.
void WheelModule::UpdateDirectionsInFlight(const Rocket& rover) {
    constexpr double across = 0.5;
    const Double3 ahead = rover.GetControlTransform()->transform.right();
    for (WheelModule* wheel : rover.GetModules<WheelModule>())
        if (std::abs(Double3::Dot(ahead, wheel->transform().forward())) > across)
            wheel->Direct(ahead, rover.rb->centreOfMass());
}
