// How scripts land:
//
//   land 2           # the player brakes with his engines and touches the ground at 2 m/s
//   land 2 1000      # only as far as 1,000 m above it
//
// The engines must be on, and something has to hold the nose against the flight.
#include <algorithm>

#include "engine/scene/AtStart.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/rockets/FlightState.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/planets/Planet.h"

namespace {
using Command = DrivingScript::Command;
using FlightState::Flown;

constexpr double reserve = 0.6;    // of what the engines can do: leaves room for the ground to rise
constexpr double lastMetres = 15;  // with the speed of the landing
constexpr double eagerness = 3;    // metres a second squared for each metre a second too fast

// As fast as the engines can still stop it
float ThrottleFor(const Rocket& rocket, double touchdown) {
    const Location place = rocket.location->Value();
    const double gravity = place.planet->GetGravity(place.pos.magnitude()), full = *rocket.GetAcceleration();
    const double height = std::max(place.HeightAboveGround() - rocket.radius - lastMetres, 0.0);
    const double wanted = touchdown + std::sqrt(2 * std::max(full * reserve - gravity, 0.0) * height);
    const Location overGround = place.ToTargetRelative(true);
    const bool rises = Double3::Dot(overGround.vel, overGround.pos) > 0;  // as under an open canopy
    const double speed = rises ? 0 : overGround.vel.magnitude();
    return float(std::clamp((gravity + eagerness * (speed - wanted)) / full, 0.0, 1.0));
}

Task<> Land(DrivingScript&, Command command) {
    const double touchdown = DrivingScript::Number(command, 1);
    const double end = command.words.size() > 2 ? DrivingScript::Number(command, 2) : 0;
    double speed = 0;
    for (;; co_await NextFrame()) {
        Rocket& rocket = Flown(command);
        if (rocket.location->GetHeightFromTerrain() < end) co_return;
        if (rocket.IsTouching()) break;
        speed = rocket.location->ToTargetRelative_Vel(true).magnitude();
        if (std::ranges::none_of(rocket.GetModules<EngineModule>(), &EngineModule::engineOn))
            throw DrivingScript::Wrong(command, "no engine is on");
        rocket.throttle.throttlePercent = ThrottleFor(rocket, touchdown);
        rocket.throttle.throttleOn = rocket.throttle.throttlePercent > 0;
    }
    Flown(command).throttle.throttleOn = false;
    if (speed > touchdown + 0.5)
        throw DrivingScript::Wrong(command, "it came down at " + std::to_string(speed) + " m/s");
}

AT_START { DrivingScript::AddCommand({"land", "land METRES_A_SECOND [METRES]", 1, 2, {}, Land}); };
}
