/*
 * Floats rockets and astronauts in the sea, one physics step at a time, and deals with the moment
 * they enter it. Both ApplyBuoyancy methods first rule out bodies that are not over a sea or stand
 * too high, then lay a flat surface at sea level through the body's own vertical and let PartWater
 * push on the rigid body. The result is compared with flags from earlier steps: inWater for a
 * part, hasSplashedIntoWater for the whole. Splashes, broken parts and death therefore come from
 * the change from dry to wet, not from lying in the water.
 */
#include "game/ships/aero/water/WaterManager.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "game/ships/aero/water/PartWater.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/effects/EffectManager.h"
#include "game/ships/players/DestroyReason.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/planets/Planet.h"
#include "game/space/world/WorldView.h"
#include "game/tools/settings/CheatsState.h"

namespace {
constexpr double splashSpeed = 3;  // m/s: what is slower slides in
constexpr double softness = 3;     // of water against ground, for crash speeds

// The scene position on the location's own vertical, at this height over the planet's radius. The
// location's own height and the terrain play no part.
Double3 AboveRadius(const WorldLocation& location, double height) {
    return WorldView::FromPlanet_Pos(location.pos.normalized() * (location.planet->radius + height));
}

// Acts only on a change. The parts' flags are cleared when the whole rocket is dry, so a part that
// bobs out and in again while others stay wet is not tested against its crash speed a second time.
void SetRocketSplashed(Rocket& rocket, bool inWater) {
    if (rocket.hasSplashedIntoWater == inWater) return;
    rocket.hasSplashedIntoWater = inWater;
    if (!inWater) {
        for (Part* part : rocket.jointGroup.parts)
            if (part->waterCollider) part->waterCollider->inWater = false;
    } else if (rocket.location->vel.IsLongerThan(splashSpeed)) {
        EffectManager::PlaySplashVFX(rocket, AboveRadius(*rocket.location, 0.5), LookRotation(rocket.location->pos));
    }
}

// Lift is worked out from this same value, so without gravity the water doesn't push a limp
// astronaut up either.
Double3 GravityAt(const WorldLocation& location) {
    return CheatsState::current.noGravity ? Double3::zero : location.planet->GetGravity(location.pos);
}

// His limbs have no outline of their own: the depth of his middle tells how much of him lies in the water.
bool CarryLimp(Astronaut_EVA& astronaut) {
    constexpr double thickness = 0.4, braking = 1.5;  // metres; of his speed, a second
    // 0.1 m under sea level gives 0.1 / 0.4 = 0.25; from 0.4 m down he counts as wholly under.
    // Lift is as strong as gravity where this share equals his density, and drag grows with the
    // share too.
    const double share = std::clamp((HeightSource::seaLevel - astronaut.location->Height()) / thickness, 0.0, 1.0);
    const Double3 lift = -GravityAt(*astronaut.location) * (share / Astronaut_EVA::density);
    const Double3 drag = -astronaut.Velocity() * (share * braking);
    astronaut.SetVelocity(astronaut.Velocity() + (lift + drag) * Clock::stepLength);
    return share > 0;
}

// Arms and legs keep him from bobbing.
void CalmDown(Astronaut_EVA& astronaut, const Double3& up) {
    constexpr double calming = 3;  // of his speed up and down, a second
    // Only the part of his speed along the vertical is damped, so he still drifts and swims
    // sideways as before. A step of 0.02 s would take 3 * 0.02 = 6 % of it.
    const double rise = Double3::Dot(astronaut.Velocity(), up);
    astronaut.SetVelocity(astronaut.Velocity() - up * (rise * calming * Clock::stepLength));
}

// A hard splash kills.
void SetAstronautSplashed(Astronaut_EVA& astronaut, bool inWater) {
    // The flag is set before anything else happens, so one dive gives one splash and one test for
    // death, however many steps he stays in.
    if (astronaut.hasSplashedIntoWater == inWater) return;
    astronaut.hasSplashedIntoWater = inWater;
    if (!inWater) return;
    const double speed = astronaut.location->vel.magnitude();
    if (speed > splashSpeed)
        EffectManager::PlaySplashVFX(AboveRadius(*astronaut.location, 0.5), LookRotation(astronaut.location->pos),
                                     astronaut.waterCollider.totalVolume);
    // Water forgives three times the speed that makes him fall limp on a planet's ground.
    const bool isTooFast = speed > Astronaut_EVA::impactCrash * softness;
    if (isTooFast && !CheatsState::current.noCollisionDamage) astronaut.StartDeathAnimation();
}
}

void WaterManager::ApplyBuoyancy(Rocket& rocket) {
    const WorldLocation& location = *rocket.location;
    // With its location higher than its radius and 2 m more, the rocket is taken as dry without a
    // look at its parts. This way out also resets the splash flags.
    if (!location.IsAboveSea() || location.Height() >= rocket.radius + 2) return SetRocketSplashed(rocket, false);

    const CheatsState& cheats = CheatsState::current;
    const WaterSurface surface{AboveRadius(location, HeightSource::seaLevel), location.pos.normalized()};
    const Double3 gravity = GravityAt(location);
    const double speed = location.vel.magnitude();
    bool inWater = false;
    std::vector<Part*> partsToDestroy;
    for (Part* part : rocket.jointGroup.parts) {
        PartWater* water = part->waterCollider.get();
        // The forces are applied to each part with a water collider in every step; only the crash
        // test further down is limited to parts that have just become wet.
        if (!water || water->ApplyForces(surface, *rocket.rb, part->mass, part->density, gravity) <= 0) continue;
        inWater = true;
        if (water->inWater) continue;
        water->inWater = true;
        // A part that tolerates 10 m/s breaks in water above 30 m/s. The speed is that of the
        // whole rocket, measured once before the loop.
        const bool tooFast = speed > double(part->impactTolerance) * softness;
        if (tooFast && !cheats.noCollisionDamage) partsToDestroy.push_back(part);
    }
    if (inWater) rocket.NoteCarried();
    SetRocketSplashed(rocket, inWater);
    // Parts break after the loop and after the splash: the list isn't changed while it is walked,
    // and the splash still sees the rocket whole.
    for (Part* part : partsToDestroy) part->DestroyPart(DestroyReason::OceanCollision);
}

void WaterManager::ApplyBuoyancy(Astronaut_EVA& astronaut) {
    constexpr double reach = 5;  // metres above the radius
    const WorldLocation& location = *astronaut.location;
    if (!location.IsAboveSea()) return;
    // Higher up he counts as dry without any sum over his collider, and his next dive can splash
    // again.
    if (location.Height() >= reach) return SetAstronautSplashed(astronaut, false);
    const WaterSurface surface{AboveRadius(location, HeightSource::seaLevel), location.pos.normalized()};
    const bool isLimp = astronaut.State().ragdollState == RagdollState::Ragdoll;
    const bool inWater = isLimp
                             ? CarryLimp(astronaut)
                             : astronaut.waterCollider.ApplyForces(surface, *astronaut.rb, float(astronaut.rb->mass()),
                                                                   Astronaut_EVA::density, GravityAt(location)) > 0;
    if (inWater) {
        astronaut.NoteCarried();
        CalmDown(astronaut, surface.up);
    }
    // Comes last because it may start his death and turn him limp; by then this step's water
    // forces have been applied to the body he had.
    SetAstronautSplashed(astronaut, inWater);
}
