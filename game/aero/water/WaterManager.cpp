/*
 * Every call handles one rocket for one physics step: each part with a water collider is pushed
 * against a flat surface laid under the rocket, and parts that have just touched it are tested for
 * breaking. Two marks carry over between steps, inWater on the part's collider and
 * hasSplashedIntoWater on the rocket. The part marks are cleared together, when the whole rocket
 * is out again.
 */
#include "game/aero/water/WaterManager.h"

#include "game/aero/water/PartWater.h"
#include "game/effects/EffectManager.h"
#include "game/planets/Planet.h"
#include "game/rockets/Rocket.h"
#include "game/saves/WorldSession.h"
#include "game/world/DestroyReason.h"
#include "game/world/WorldView.h"

namespace {
constexpr double surfaceHeight = 1;  // above the planet's radius, where the sea is drawn
constexpr double splashSpeed = 3;    // m/s: what is slower slides in
constexpr double softness = 3;       // of water against ground, for crash speeds

Double3 AboveRadius(const WorldLocation& location, double height) {
    return WorldView::FromPlanet_Pos(location.pos.normalized() * (location.planet->radius + height));
}

void SetRocketSplashed(Rocket& rocket, bool inWater) {
    // Acting only on a change makes the splash play once for each entry, not on every step afloat.
    if (rocket.hasSplashedIntoWater == inWater) return;
    rocket.hasSplashedIntoWater = inWater;
    if (!inWater) {
        for (Part* part : rocket.jointGroup.parts)
            if (part->waterCollider) part->waterCollider->inWater = false;
    } else if (rocket.location->vel.IsLongerThan(splashSpeed)) {
        EffectManager::PlaySplashVFX(rocket, AboveRadius(*rocket.location, 0.5), LookRotation(rocket.location->pos));
    }
}
}

void WaterManager::ApplyBuoyancy(Rocket& rocket) {
    const WorldLocation& location = *rocket.location;
    if (!location.IsAboveSea() || location.Height() >= rocket.radius + 2) return SetRocketSplashed(rocket, false);

    const CheatsState cheats = WorldSession::Cheats();
    const WaterSurface surface{AboveRadius(location, surfaceHeight), location.pos.normalized()};
    const Double3 gravity = cheats.noGravity ? Double3::zero : location.planet->GetGravity(location.pos);
    const double speed = location.vel.magnitude();
    bool inWater = false;
    std::vector<Part*> partsToDestroy;
    for (Part* part : rocket.jointGroup.parts) {
        PartWater* water = part->waterCollider.get();
        if (!water || water->ApplyForces(surface, *rocket.rb, part->mass, part->density, gravity) <= 0) continue;
        inWater = true;
        // A part that bobs out and back while another is still wet keeps its mark, so it isn't
        // tested for breaking again.
        if (water->inWater) continue;
        water->inWater = true;
        // A tolerance of 5 lets a part survive up to 15 m/s.
        const bool tooFast = speed > double(part->impactTolerance) * softness;
        if (tooFast && !cheats.noCollisionDamage) partsToDestroy.push_back(part);
    }
    if (inWater) rocket.NoteCarried();
    SetRocketSplashed(rocket, inWater);
    // Destroyed after both walks over the rocket's parts are done, so the list doesn't change
    // under them.
    for (Part* part : partsToDestroy) part->DestroyPart(true, true, false, DestroyReason::OceanCollision);
}
