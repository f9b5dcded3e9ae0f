// How scripts lean a ship over, as a pilot does who looks at the attitude ball:
//
//   lean 45 90       # the nose stands 45 degrees from upright, towards the east (0 is north)
#include "engine/input/ScriptedInput.h"
#include "engine/math/Directions.h"
#include "engine/scene/AtStart.h"
#include "game/screens/flight/readouts/Navball.h"
#include "game/ships/rockets/FlightState.h"
#include "game/ships/rockets/Rocket.h"

namespace {
using Command = DrivingScript::Command;

constexpr double closeEnough = 0.1;  // radians
constexpr double eagerness = 0.6;    // radians a second for each radian that is missing

Double3 Leaning(const Rocket& rocket, double lean, double heading) {
    const Double3 up = rocket.location->Value().pos.normalized(), east = Unit(Double3::Cross(up, Double3::up));
    const Double3 ahead = Double3::Cross(east, up) * std::cos(heading) + east * std::sin(heading);
    return up * std::cos(lean) + ahead * std::sin(lean);
}

// The stick goes where the direction shows on the ball, and back to its middle while the ship turns fast enough: then
// its steering stops it.
Task<> Lean(DrivingScript& script, Command command) {
    const double lean = DrivingScript::Number(command, 1) * degrees;
    const double heading = DrivingScript::Number(command, 2) * degrees;
    for (;; co_await NextFrame()) {
        const Rocket& rocket = FlightState::Flown(command);
        const Transform& control = rocket.GetControlTransform()->transform;
        const Double3 wanted = Leaning(rocket, lean, heading);
        const double missing = AngleBetween(control.up(), wanted) * degrees;
        if (missing < closeEnough) break;
        const bool turns = rocket.rb->angularVelocity().magnitude() > eagerness * missing;
        const Double3 seen = Navball::OnBall(control, wanted);
        const Double3 stick = turns ? Double3() : Unit({seen.x, seen.y, 0});
        script.devices().SetAxis("Horizontal", float(stick.x));
        script.devices().SetAxis("Vertical", float(stick.y));
    }
    script.devices().SetAxis("Horizontal", 0);
    script.devices().SetAxis("Vertical", 0);
}

AT_START {
    DrivingScript::AddCommand(
        {"lean", "lean DEGREES HEADING", 2, 2,
         [](const Command& command) { DrivingScript::Number(command, 1), DrivingScript::Number(command, 2); }, Lean});
};
}
