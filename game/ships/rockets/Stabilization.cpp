// Holds the nose of the player's rocket where the chosen mode wants it.
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketControl.h"
#include "game/space/planets/FlownSpeed.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/LocalDeltaV.h"
#include "game/space/planning/Maneuvers.h"
#include "game/space/planning/Navigation.h"

namespace {
// (m/s)². Below what can be chosen: else whoever brakes to a stop is turned round by his own last push.
constexpr double leastSpeedSquared = 0.5;
constexpr double nearGround = 100, slow = 10;  // metres, m/s

// Whoever sets down slowly drifts to all sides, and for a moment upwards: his ship only leans against it.
Double3 AgainstTheFlight(const Location& flown) {
    const double speed = flown.vel.magnitude();
    if (speed > slow || flown.HeightAboveGround() > nearGround) return -flown.vel;
    return flown.pos.normalized() * (slow - speed) - flown.vel;
}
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
    if (lost) return LetGoOfDirection();
    const Double3 direction = StabilizationDirection();
    if (direction == Double3::zero) return KillRotation(strength);  // as when the target has just gone
    TurnTowards(ControlFrom()->transform.up(), direction, {}, 0, strength);
}

Double3 RocketControl::StabilizationDirection() const {
    const Location own = rocket->location->Value(), flown = AsFlown(own);
    const ISelectable* target = Navigation::main ? Navigation::main->target.Value().get() : nullptr;
    const bool isRelative = isTargetRelativeSAS && TargetPlayer();  // as the navball shows it
    OrbitalFrame frame =
        target ? LocalDeltaV::GetOrbitalFrame_TargetRelative(own, target->GetLocation()) : OrbitalFrame();
    if (!isRelative) {
        const Vector3 toTarget = frame.toTarget;
        frame = LocalDeltaV::GetOrbitalFrame(flown);
        frame.toTarget = toTarget;
    }
    switch (sas_Mode) {
        case StabilizationMode::Prograde: return Double3(frame.prograde);
        case StabilizationMode::Retrograde: return isRelative ? -Double3(frame.prograde) : AgainstTheFlight(flown);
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
