/*
 * Runs an engine's flames and lets its nozzle glow by a heat that trails the throttle.
 * UpdateEffects moves the heat, updates the flames and passes heat and throttle to the meshes when
 * either has changed since they were last shown. Initialize puts the flames out but keeps the
 * heat; ResetEffects makes the nozzle cold as well.
 */
#include "game/ships/effects/flames/EngineEffects.h"

#include <algorithm>

#include "engine/graphics/Renderer.h"
#include "engine/log/Log.h"
#include "engine/math/Motion.h"
#include "game/ships/effects/EffectRecords.h"
#include "game/ships/parts/Part.h"

DEFINE_FIELDS(EngineHeatGlow, mesh, materialIndex, intensity)
DEFINE_FIELDS(EngineEffects, flames, heatGlows)

namespace {
// For the whole way between 0 and 1: at half throttle a cold nozzle has its full heat after 25
// seconds, and from there it cools in 100.
constexpr double heating = 50, cooling = 200;  // seconds
}

void EngineEffects::PutOut() {
    for (const Ref<FlameModule>& flame : flames)
        if (flame) flame->Clear();
}

void EngineEffects::Initialize() {
    PutOut();
    ApplyHeatGlows(0);
}

void EngineEffects::ResetEffects() {
    heatGlow = 0;
    Initialize();
}

void EngineEffects::UpdateEffects(const WorldLocation* location, float throttle, float vacuum, double seconds) {
    heatGlow = float(MoveTowards(heatGlow, throttle, seconds / (throttle > 0 ? heating : cooling)));
    // Runs once more after the throttle has fallen to 0, so that the flames learn of it; after
    // that they are left alone.
    if (throttle > 0 || burns)
        for (const Ref<FlameModule>& flame : flames)
            if (flame) flame->RunUpdate(location, throttle, vacuum);
    burns = throttle > 0;
    if (heatGlow != shownHeat || throttle != shownThrottle) ApplyHeatGlows(throttle);
}

void EngineEffects::ApplyHeatGlows(float throttle) {
    if (flames.empty()) return;
    // Noted before the loop, so a missing mesh is reported again only when heat or throttle
    // changes, not at each update.
    shownHeat = heatGlow;
    shownThrottle = throttle;
    const EffectRecords& records = EffectRecords::Main();
    // Any thrust lights the nozzle by at least 0.2: half throttle gives 0.5 * 0.8 + 0.2 = 0.6, and
    // more than full counts as full.
    const float lit = throttle > 0 ? std::min(throttle, 1.0f) * 0.8f + 0.2f : 0;
    for (const EngineHeatGlow& glow : heatGlows) {
        // The first missing mesh ends the loop, so the glows after it keep their old values.
        if (!glow.mesh) {
            const Part* part = flames.front() ? flames.front()->object().GetAbove<Part>(true) : nullptr;
            return Log::Error("One of the heat glow meshes is null in part " + (part ? part->object().name : ""));
        }
        PropertyBlock values = glow.mesh->block(glow.materialIndex);
        values.Set("_Flame_Color_1", records.nozzleGlowColor);
        values.Set("_Flame_Color_2", records.nozzleGlowColor * 0.5f);
        values.Set("_Glow_Strength", double(heatGlow * glow.intensity * 0.5f));
        values.Set("_Throttle", double(lit * records.nozzleGlowIntensity));
        // The exit of the nozzle, along the axes of the mesh
        if (flames.front()) {
            const Double3 exit = glow.mesh->transform().PointToLocal(flames.front()->transform().position());
            values.Set("_Nozzle_Exit", exit.y);
        }
        glow.mesh->SetBlock(glow.materialIndex, std::move(values));
    }
}
