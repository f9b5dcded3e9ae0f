/*
 * Draws one exhaust as a stretched box with a flame material, and drives its smoke, its lamp and
 * its effect on ground or sea. RunUpdate passes changes of throttle and vacuum to Set_JustFlame,
 * which stores them for ShowFlame and ShowTrails to read. Flame and smoke are made when the
 * throttle first rises above zero, the surface effects when they are first needed.
 */
#include "game/ships/effects/flames/FlameModule.h"

#include <algorithm>

#include "engine/graphics/Renderer.h"
#include "engine/scene/Scene.h"
#include "game/ships/effects/EffectRecords.h"
#include "game/ships/effects/EffectWorld.h"
#include "game/ships/effects/flames/FireLamps.h"
#include "game/ships/effects/flames/FlameGroundEffect.h"
#include "game/ships/effects/flames/WaterBlastEffect.h"
#include "game/space/environment/site/BoxMesh.h"
#include "game/space/world/WorldLocation.h"
#include "game/tools/core/scene/SceneState.h"

COMPONENT(FlameModule)

namespace {
// The first of a pair holds at vacuum 0, the second at vacuum 1.
float Mix(const Vector2& pair, float vacuum) { return pair.x + (pair.y - pair.x) * vacuum; }

// One material serves all flames. What differs between them goes into the property block of each
// renderer.
std::shared_ptr<Material> Fire() {
    static const auto fire = std::make_shared<Material>("Flame");
    return fire;
}
}

void FlameModule::RunUpdate(const WorldLocation* location, float throttle, float vacuum) {
    // The step from burning to zero still passes, because the last throttle is above zero then. It
    // puts out flame, smoke and dust, and later calls at zero end here.
    if (throttle <= 0 && lastThrottle <= 0) return;
    // Equal values leave the flame as it is, but the ground is looked for each time, since the
    // ship may have moved.
    if (throttle != lastThrottle || vacuum != lastVacuum) Set_JustFlame(throttle, vacuum, 1, 0);
    if (reachesGround) TouchGround(location);
}

void FlameModule::Set_JustFlame(float throttle, float vacuum, int engineCount, float clusterRadius) {
    lastThrottle = throttle;
    lastVacuum = vacuum;
    // Without a record no flame comes about, and the next call with throttle tries again.
    if (throttle > 0 && !flame) MakeFlame();
    if (flame) ShowFlame();
    ShowTrails(engineCount, clusterRadius);
}

void FlameModule::Clear() {
    // Zero throttle also goes to the lamp by way of ShowFlame, so its light goes out too.
    Set_JustFlame(0, 0, 1, 0);
    if (groundEffect) groundEffect->Clear();
    if (waterBlastEffect) waterBlastEffect->Clear();
}

// The surface effects are objects of their own and stay in the scene. They stop here and remove
// themselves when their particles are gone.
void FlameModule::OnDestroyed() {
    if (groundEffect) groundEffect->Clear();
    if (waterBlastEffect) waterBlastEffect->Clear();
}

void FlameModule::MakeFlame() {
    record = EffectRecords::Flame(nozzle);
    if (!record) return;
    flame = object().AddChild("Flame").Add<Renderer>([](Renderer& renderer) {
        renderer.mesh = BoxMesh();
        renderer.materials = {Fire()};
        renderer.castsShadows = false;
    });
    PropertyBlock values;
    values.Set("_Width", record->width);
    values.Set("_Diamonds", record->diamonds);
    values.Set("_Core", record->core);
    values.Set("_Body", record->body);
    values.Set("_Edge", record->edge);
    values.Set("_Thin", record->thin);
    values.Set("_Seed", double(id() % 97));
    flame->SetBlock(std::move(values));
    if (SceneState::IsWorldScene()) MakeTrails();
}

void FlameModule::MakeTrails() {
    for (const std::string& name : trails) {
        const SystemRecord* system = EffectRecords::System(name);
        if (!system) continue;
        FlameParticle& trail = particles.emplace_back();
        const auto& known = EffectRecords::Main().trails;
        // This copies the whole record, its particle reference included, so the new system must be
        // assigned after it.
        if (const auto found = known.find(name); found != known.end()) trail = found->second;
        // The smoke hangs on the scene and not on this object. ShowTrails later finds its record
        // by the name given here.
        trail.particle = object().scene().Add(name).Add<ParticleSystem>();
        trail.particle->advancesItself = !EffectWorld::main;
        trail.particle->loops = true;
        system->SetUp(*trail.particle);
    }
}

void FlameModule::ShowFlame() {
    flame->object().SetActive(lastThrottle > 0);
    const float vacuum = std::clamp(lastVacuum, 0.0f, 1.0f);
    if (record->glow) {
        const GlowRecord& glow = *record->glow;
        // This stands before the return below, because a throttle of zero has to reach the lamp.
        // In full vacuum a fifth of the strength is left.
        FireLamps::Shine(*this, transform().position() - transform().up() * double(glow.last), glow.colour,
                         glow.strength * lastThrottle * (1 - 0.8f * vacuum), glow.range);
    }
    if (lastThrottle <= 0) return;
    // Measured in nozzle radii. Half throttle gives 0.35 + 0.325, or 0.675 of the full length.
    const float length = Mix(record->length, vacuum) * (0.35f + 0.65f * lastThrottle);
    const float half = Mix({1.9f * record->width.x, 1.6f * record->width.y}, vacuum);
    Transform& place = flame->transform();
    const double radius = record->radius;
    // The box is centred on its own origin, so it goes down by half its length and its top stays
    // at the nozzle.
    place.SetLocalPosition({0, -length / 2 * radius, 0});
    place.SetLocalScale(Double3(2 * half, length, 2 * half) * radius);
    // Starting from the present block keeps the values that MakeFlame set once.
    PropertyBlock values = flame->block();
    values.Set("_Box", Vector2(half, length));
    values.Set("_Throttle", double(lastThrottle));
    values.Set("_Vacuum_Expansion", double(vacuum));
    flame->SetBlock(std::move(values));
}

// Smoke begins where the fire ends. Of two kinds, one shows in thick air, the other higher up.
void FlameModule::ShowTrails(int engineCount, float clusterRadius) {
    const SceneObject& from = trailPlace ? *trailPlace : object();
    const float vacuum = std::max(lastVacuum, 0.0f);
    for (FlameParticle& trail : particles) {
        if (!trail.particle) continue;
        const SystemRecord& system = *EffectRecords::System(trail.particle->object().name);
        trail.Apply(lastThrottle, vacuum, engineCount, effectType, clusterRadius);
        // Apply must have run before, as it sets the speed scale. At full throttle the quotient is
        // 1 and the record's stretch holds.
        trail.particle->look.stretch = system.look.stretch * trail.speedScale / trail.originalSpeedScale;
        if (system.vacuum) {
            const float gone = system.vacuum->x, full = system.vacuum->y;
            // With limits 0.2 and 0.6, vacuum 0.4 covers half. Limits in falling order work too,
            // for smoke that fades as the air thins.
            trail.particle->cover = std::clamp((vacuum - gone) / (full - gone), 0.0f, 1.0f);
        }
        trail.particle->Follow(from, {0, double(trail.height.value_or(0)), 0}, AngleAxis(180, Double3::right));
        if (lastThrottle > 0) trail.particle->Play();
        else trail.particle->Stop();
    }
}

void FlameModule::TouchGround(const WorldLocation* location) {
    const Double3 from = transform().position(), exhaust = -transform().up();
    const bool overSea = location && location->IsAboveSea();
    // Crossing a coast stops the effect of the other surface, and a missing location stops both.
    if (!overSea && waterBlastEffect) waterBlastEffect->Clear();
    if ((overSea || !location) && groundEffect) groundEffect->Clear();
    if (!location) return;
    if (overSea) {
        if (!waterBlastEffect) waterBlastEffect = WaterBlastEffect::MakeFor(*this);
        waterBlastEffect->RunUpdate(*location, lastThrottle, from, exhaust);
    } else {
        if (!groundEffect) groundEffect = FlameGroundEffect::MakeFor(*this);
        groundEffect->RunUpdate(lastThrottle, from, exhaust);
    }
}
