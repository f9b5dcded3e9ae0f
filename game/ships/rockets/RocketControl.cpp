/*
 * Turns the player's input into orders to turn and to shift, by the mode that is set. The physics
 * step and the rails update both note their step length and kind, then share RunControl, which
 * adds up the wheels' torque and hands over to one mode. A rocket that is under control but not
 * the player's just has its rotation stopped. Docking also reads the navigation target, to line up
 * with it and to match its velocity.
 */
#include "game/ships/rockets/RocketControl.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "game/ships/parts/gear/DockingPort.h"
#include "game/ships/parts/gear/ParachuteModule.h"
#include "game/ships/parts/mechanisms/ReactionWheelModule.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/TargetQueries.h"
#include "game/space/planning/Navigation.h"
#include "game/space/world/WorldView.h"
#include "game/tools/core/Platform.h"

COMPONENT(RocketControl)

namespace {
constexpr double slowDrift = 0.05;   // m/s: below it, thrusters match the target's speed ever more gently
constexpr double belowCanopy = 0.1;  // of the steering's strength: the ship swings as its ropes want
}

void RocketControl::RunFixedUpdate() {
    isPhysicsStep = true;
    driven = false;
    // Cleared each step, so that wheels don't go on with old orders when no mode gives new ones.
    rover = {};
    deltaTime = Clock::stepLength;
    RunControl();
    // Not every path gives gimbals and thrusters an order, for instance when the rocket has no
    // control; they then get an empty one.
    if (!driven) DriveGimbalsAndThrusters({}, 0, {}, 0);
}

void RocketControl::RunRailsUpdate(double seconds) {
    isPhysicsStep = false;
    deltaTime = seconds;
    RunControl();
}

void RocketControl::RunControl() {
    if (!rocket->hasControl) return;
    totalTorque = 0;
    for (const ReactionWheelModule* wheel : rocket->GetModules<ReactionWheelModule>())
        totalTorque += wheel->torqueAmount;
    if (!rocket->IsPlayer()) return KillRotation(1);
    switch (control_Mode) {
        case Control_Mode::Direct:
            if (Platform::IsPC()) ApplyRoverControl();
            return ApplyDirectControl();
        case Control_Mode::Docking: return ApplyDockingControl();
        case Control_Mode::Aircraft: return ApplyAircraftControl();
        case Control_Mode::Rover: return ApplyRoverControl();
        case Control_Mode::None:
        case Control_Mode::Astronaut: return;
    }
}

void RocketControl::ApplyDirectControl() {
    const Transform& from = ControlFrom()->transform;
    const auto& [stick, roll] = inputAxis_Direct;
    // Roll without the stick still gets through.
    if (stick != Vector2(0) && Platform::IsPC() && rocket->StandsOnWheels()) return;  // they obey alone
    const Double3 axis = from.right() * stick.y - from.forward() * stick.x + from.up() * roll;
    const auto hangs = [](const ParachuteModule* parachute) { return parachute->DroguesActive(); };
    // One active drogue is enough. The lower strength holds for stabilization only; a turn the
    // player asks for isn't weakened.
    const double strength = std::ranges::any_of(rocket->GetModules<ParachuteModule>(), hangs) ? belowCanopy : 1;
    // A squared length: input shorter than 1e-5 counts as none.
    if (axis.sqrMagnitude() < 1e-10) ApplyStabilization(strength, true);
    else RotateAroundAxis(axis);
}

void RocketControl::ApplyAircraftControl() {
    const Double3 axis = ControlFrom()->transform.DirectionToWorld(Double3(Normalized(inputAxis_Aircraft)));
    if (axis.sqrMagnitude() < 1e-10) ApplyStabilization(0, false);
    else RotateAroundAxis(axis);
}

void RocketControl::ApplyDockingControl() {
    const DockingPort* ownPort = DockingQueries::GetPortBesideNose();
    const Double3 front = (ownPort ? ownPort->transform() : ControlFrom()->transform).up();
    const auto& [shift, matchVelocity, roll] = inputAxis_Docking;
    // Roll goes first: in such a step there is neither lining up nor shifting.
    if (roll != 0) return RotateAroundAxis(front * roll);

    const Double3 ahead = TargetRocket() ? DockingDirection(*TargetRocket()) : front;
    // Both cross products point the other way, hence the minus signs below: with `ahead` (1, 0, 0)
    // and world up (0, 0, 1), `side` is (0, -1, 0) and `up` is (0, 0, -1).
    const Double3 side = Double3::Cross(ahead, WorldView::main->up).normalized();
    const Double3 up = Double3::Cross(ahead, side).normalized();
    Double3 translation = ahead * shift.z - side * shift.x - up * shift.y;
    const Player* target = TargetPlayer();
    if (matchVelocity && target) {
        const bool frame = rocket->location->surfaceRelative;
        const Double3 drift = target->location->ToTargetRelative_Vel(frame) - rocket->location->vel;
        // A drift of 0.01 m/s asks for a push of 0.2, one above 0.05 m/s for a full 1. The sum
        // with the player's shift is then held to length 1.
        translation += drift.IsLongerThan(slowDrift) ? drift.normalized() : drift / slowDrift;
        if (translation.IsLongerThan(1)) translation = translation.normalized();
    }
    TurnTowards(front, ahead, translation, 1, 1);
}

// Into the port, or towards the middle of a ship that is too far away for one
Double3 RocketControl::DockingDirection(const Rocket& target) const {
    // Docked ports face each other, so the nose has to point against the target port's own axis.
    if (const DockingPort* port = DockingQueries::GetTargetPort()) return -port->transform().up();
    const Double3 middle = WorldView::FromSolar_Pos(target.location->GetSolarSystemPosition());
    return (middle - rocket->rb->transform().position()).normalized();
}

Player* RocketControl::TargetPlayer() const {
    return Navigation::main ? dynamic_cast<Player*>(Navigation::main->target.Value().get()) : nullptr;
}

// A cast of null gives null, so this covers having no target as well.
Rocket* RocketControl::TargetRocket() const { return dynamic_cast<Rocket*>(TargetPlayer()); }
