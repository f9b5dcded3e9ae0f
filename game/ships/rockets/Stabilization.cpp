// Holds the nose of the player's rocket where the chosen mode wants it.
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketControl.h"
#include "game/space/planets/FlownSpeed.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/LocalDeltaV.h"
#include "game/space/planning/Maneuvers.h"

namespace {
constexpr double leastSpeedSquared = 0.5;  // (m/s)²: what is slower has no direction of flight
}

void RocketControl::ApplyStabilization(double strength, bool dampInStabilize) {
    if (sas_Mode == StabilizationMode::NoStabilization) return;
    if (sas_Mode == StabilizationMode::Stabilize) {
        if (dampInStabilize) KillRotation(strength);
        return;
    }
    const bool byPlan = sas_Mode == StabilizationMode::Maneuver;
    const bool lost = byPlan ? rocket->maneuvers.maneuvers.empty()
                             : AsFlown(rocket->location->Value()).vel.sqrMagnitude() < leastSpeedSquared;
    if (lost) return RemoveVelocityDirectionTargeting();
    const Double3 direction = StabilizationDirection();
    if (direction != Double3::zero) TurnTowards(ControlFrom()->transform.up(), direction, {}, 0, strength);
}

void RocketControl::RemoveVelocityDirectionTargeting() {
    if (sas_Mode != StabilizationMode::Maneuver && sas_Mode != StabilizationMode::NoStabilization)
        sas_Mode = StabilizationMode::Stabilize;
}

Double3 RocketControl::StabilizationDirection() const {
    const Location own = rocket->location->Value();
    const Rocket* target = TargetRocket();
    OrbitalFrame frame =
        target ? LocalDeltaV::GetOrbitalFrame_TargetRelative(own, target->location->Value()) : OrbitalFrame();
    if (!isTargetRelativeSAS) {
        const Vector3 toTarget = frame.toTarget;
        frame = LocalDeltaV::GetOrbitalFrame(AsFlown(own));
        frame.toTarget = toTarget;
    }
    switch (sas_Mode) {
        case StabilizationMode::Prograde: return Double3(frame.prograde);
        case StabilizationMode::Retrograde: return -Double3(frame.prograde);
        case StabilizationMode::Normal: return Double3(frame.normal);
        case StabilizationMode::AntiNormal: return -Double3(frame.normal);
        case StabilizationMode::Radial: return Double3(frame.radial);
        case StabilizationMode::AntiRadial: return -Double3(frame.radial);
        case StabilizationMode::Target: return Double3(frame.toTarget);
        case StabilizationMode::AntiTarget: return -Double3(frame.toTarget);
        case StabilizationMode::Maneuver:
            return own.planet->ToTargetRelative_Pos(
                false, own.surfaceRelative, Double3(rocket->maneuvers.maneuvers.front()->cachedBurn.remainingDeltaV),
                own.time);
        case StabilizationMode::Stabilize:
        case StabilizationMode::NoStabilization: break;
    }
    return {};
}
