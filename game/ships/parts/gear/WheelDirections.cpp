// Which way round the wheels of a rover drive and steer: in the building bay, and when two of them dock.
#include <algorithm>

#include "game/ships/parts/Part.h"
#include "game/ships/parts/gear/WheelModule.h"
#include "game/ships/rockets/Rocket.h"

// The right side of what leads goes ahead; or its front, if the wheel can only roll that way.
void WheelModule::Direct(const Transform& leader, const Double3& centre) {
    const bool rollsAcross = std::abs(Double3::Dot(leader.right(), transform().forward())) < 0.5;
    const Double3 ahead = rollsAcross ? leader.forward() : leader.right();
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
    Direct(rover.front()->transform(), weighted / mass);
}

// Its front is where its motors drive it.
struct WheelModule::Heading {
    Double3 ahead, centre;
    double mass;

    explicit Heading(const Rocket& rover) : centre(rover.rb->centreOfMass()), mass(rover.rb->mass()) {
        for (const WheelModule* wheel : rover.GetModules<WheelModule>())
            ahead += wheel->transform().forward() * (wheel->inverseMotor ? -1 : 1);
    }
    Heading(const Heading& one, const Heading& other)
        : ahead(one.ahead + other.ahead),
          centre((one.centre * one.mass + other.centre * other.mass) / (one.mass + other.mass)),
          mass(one.mass + other.mass) {}

    bool IsBehind(const Double3& place) const { return Double3::Dot(ahead, place - centre) < 0; }
};

void WheelModule::TurnRound(const Rocket& rover) {
    for (WheelModule* wheel : rover.GetModules<WheelModule>()) {
        wheel->inverseMotor = !wheel->inverseMotor;
        wheel->isTurnedRound = !wheel->isTurnedRound;
    }
}

// Those at the back steer against those at the front.
void WheelModule::SteerAnew(const Rocket& rover, const Heading& before, const Heading& now) {
    for (WheelModule* wheel : rover.GetModules<WheelModule>()) {
        const Double3 place = wheel->transform().position();
        if (before.IsBehind(place) != now.IsBehind(place)) wheel->inverseSteer = !wheel->inverseSteer;
    }
}

void WheelModule::DriveTogether(const Rocket& host, const Rocket& guest) {
    if (!IsRover(host) || !IsRover(guest)) return;
    const Heading ofHost(host), ofGuest(guest);
    if (Double3::Dot(ofHost.ahead, ofGuest.ahead) < 0) TurnRound(guest);
    const Heading together(ofHost, Heading(guest));
    SteerAnew(host, ofHost, together);
    SteerAnew(guest, ofGuest, together);
}

void WheelModule::DriveApart(const Rocket& one, const Rocket& other) {
    if (!IsRover(one) || !IsRover(other)) return;
    const Heading together{Heading(one), Heading(other)};
    for (const Rocket* rover : {&one, &other}) {
        if (std::ranges::all_of(rover->GetModules<WheelModule>(), &WheelModule::isTurnedRound)) TurnRound(*rover);
        SteerAnew(*rover, together, Heading(*rover));
    }
}

bool WheelModule::IsRover(const Rocket& ship) { return !ship.GetModules<WheelModule>().empty(); }
