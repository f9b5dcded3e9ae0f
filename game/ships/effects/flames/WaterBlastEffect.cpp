/*
 * Finds where an exhaust meets the sea and lets spray and a looping sound last as long as it does.
 * RunUpdate treats the water near the ship as a flat plane, hands the hit to the base class for
 * the particles, and tells SetOn whether there was one.
 */
#include "game/ships/effects/flames/WaterBlastEffect.h"

#include "engine/scene/Scene.h"
#include "game/ships/effects/EffectRecords.h"
#include "game/space/planets/Planet.h"
#include "game/space/world/WorldLocation.h"
#include "game/space/world/WorldView.h"
#include "game/tools/audio/SoundPlayer.h"

COMPONENT(WaterBlastEffect)

namespace {
// Where a way of that length meets a plane
std::optional<Double3> Meets(const Double3& from, const Double3& way, const Double3& point, const Double3& normal) {
    const double down = Double3::Dot(way, normal), height = Double3::Dot(point - from, normal);
    // A way along the plane never meets it, and the division below would fail.
    if (std::abs(down) < 1e-6) return {};
    // From 20 m up, a way of 50 m straight down gives -20 / -50 = 0.4. Below 0 the plane lies
    // behind, above 1 out of reach.
    const double part = height / down;
    return part >= 0 && part <= 1 ? std::optional(from + way * part) : std::nullopt;
}
}

WaterBlastEffect& WaterBlastEffect::MakeFor(const Component& flame) {
    WaterBlastEffect& made = flame.object().scene().Add("Water Blast").Add<WaterBlastEffect>();
    made.AddParticles(flame, "waterBlastEffect");
    return made;
}

void WaterBlastEffect::RunUpdate(const WorldLocation& location, float throttle, const Double3& nozzle,
                                 const Double3& exhaust) {
    const Double3 up = location.pos.normalized();
    // The point of the sea straight below the ship, moved from the planet's coordinates into those
    // of the view, where the nozzle is given.
    const Double3 sea = WorldView::FromPlanet_Pos(up * (location.planet->radius + HeightSource::seaLevel));
    const auto hit = throttle > 0 ? Meets(nozzle, exhaust * range, sea, up) : std::nullopt;
    if (hit) ApplyHit(throttle, *hit, up);
    else ApplyHit(0);
    SetOn(hit.has_value());
}

void WaterBlastEffect::SetOn(bool on) {
    // Stores the new state and compares the old one, so the sound starts and stops only on a
    // change.
    if (std::exchange(wasActive, on) == on) return;
    const EffectRecord* record = EffectRecords::Effect("waterBlastEffect");
    if (on && record) SoundPlayer::PlayContinuousSFX({record->audioClip}, object(), 1);
    else SoundPlayer::StopContinuousSFX(object());
}

void WaterBlastEffect::Clear() {
    FlameGroundEffectBase::Clear();
    // The base class calls this each frame once the flame is gone, so the roar ends with it.
    SetOn(false);
}
