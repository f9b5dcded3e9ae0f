// A rocket's legs, wheels, parachutes and docking ports.
#include <algorithm>

#include "engine/frame/Clock.h"
#include "game/ships/parts/gear/DockingPort.h"
#include "game/ships/parts/gear/LandingLegModule.h"
#include "game/ships/parts/gear/ParachuteModule.h"
#include "game/ships/parts/gear/SuspensionModule.h"
#include "game/ships/parts/gear/WheelModule.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/planets/AirflowData.h"
#include "game/space/world/SafeForce.h"
#include "game/space/world/WorldView.h"
#include "game/tools/settings/CheatsState.h"

void Rocket::RunGear(const Double3& gravity) {
    SuspensionModule::RunFixedUpdate_For_Suspensions(*this, gravity);
    WheelModule::RunFixedUpdate_ForWheels(*this, gravity);
    for (LandingLegModule* leg : GetModules<LandingLegModule>()) leg->RunFixedUpdate(*this, gravity);
    for (DockingPort* port : GetModules<DockingPort>()) port->Pull();
}

bool Rocket::StandsOnWheels() const { return std::ranges::any_of(GetModules<WheelModule>(), &WheelModule::IsOnGround); }

bool Rocket::Update_TryDock() {
    // Stops at the first port that docks, so a call docks one port at most, even if several are
    // close enough.
    return std::ranges::any_of(GetModules<DockingPort>(), [](DockingPort* port) { return port->TryDock(); });
}

// Parachutes

namespace {
// Pulls are gathered first and applied later, because the limit holds for all of them together.
struct RopePull {
    Double3 force, point;
};
}

void Rocket::OpenParachutes(const AirflowData& airflow, const Double3& gravity) {
    // Without air nothing below happens: no canopy opens, pulls or is cut.
    if (airflow.density <= 0) return;
    const Location place = location->Value();
    std::vector<RopePull> pulls;
    for (ParachuteModule* parachute : GetModules<ParachuteModule>()) {
        if (HasBurningEngines() && parachute->HaveFallen()) parachute->Cut();  // who takes off leaves them behind
        const Double3 point = parachute->AttachPoint();
        parachute->TryAutoDeploy(place);
        // The callbacks refer to `point` and to other locals of this pass, so they may be called
        // only while this call runs, not kept for later.
        parachute->RunFixedUpdate({.gravity = gravity,
                                   .pointVelocity = rb->VelocityAt(point),
                                   .airDensity = airflow.density,
                                   .applyForce =
                                       [&](const Double3& force) {
                                           pulls.push_back({force, point});
                                       },
                                   .getAirflowSpeed =
                                       [&](const Double3& velocity) {
                                           return AirflowData::GetAirRelativeVelocity(
                                               place, WorldView::ToPlanet_Vel(velocity));
                                       }});
    }
    // With drag switched off the canopies have still opened and moved above; only their pull is
    // dropped.
    if (pulls.empty() || CheatsState::current.noAtmosphericDrag) return;
    // In a step they take at most the whole speed: a light probe must hang, not be flung back up.
    Double3 together;
    // Added as vectors, so pulls that cancel out don't use up the limit.
    for (const RopePull& pull : pulls) together += pull.force;
    // The force that takes the whole airspeed in one step: 0.5 t at 100 m/s with steps of 0.02 s
    // gives 2500 kN. If the ropes pull with 5000, each is scaled by 0.5, which keeps their
    // directions and their balance around the centre of mass.
    const double most = rb->mass() * airflow.speed / Clock::stepLength, force = together.magnitude();
    // Divides only when `force` is above `most`, so a force of zero never becomes the divisor.
    const double share = force > most ? most / force : 1;
    for (const RopePull& pull : pulls) SafeForce::AddForceAtPosition(*rb, pull.force * share, pull.point);
}

bool Rocket::HangsOnCanopies() const {
    return std::ranges::any_of(GetModules<ParachuteModule>(), &ParachuteModule::IsOpen);
}

namespace {
// What a foot felt counts only around the origin where it felt it: a kilometre aside, its spring would hurl the rocket.
void ForgetTouches(const Rocket& rocket) {
    for (SuspensionModule* foot : rocket.GetModules<SuspensionModule>()) foot->ForgetTouch();
}
}

void Rocket::OnEnterPhysics() {
    // Decided anew at each entry, and only while there is a player at all. RunEngines gives an
    // idling rocket no throttle.
    idles = IsLeftBehind() && PlayerController::ActivePlayer();
    for (ParachuteModule* parachute : GetModules<ParachuteModule>()) parachute->ResetPosition(rb->velocity());
    ForgetTouches(*this);
}
void Rocket::OnPositionOffset(const Double3& shift) {
    // Canopies are told of the shift separately from the body; the flag says whether it is a
    // position (false) or a velocity (true).
    for (ParachuteModule* parachute : GetModules<ParachuteModule>()) parachute->OnPosVelOffset(shift, false);
    ForgetTouches(*this);
}
void Rocket::OnVelocityOffset(const Double3& change) {
    // Touches are kept here: a change of velocity leaves the origin where it was.
    for (ParachuteModule* parachute : GetModules<ParachuteModule>()) parachute->OnPosVelOffset(change, true);
}
