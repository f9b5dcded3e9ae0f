/*
 * Shows and sounds what breaks, bumps and splashes. The static calls derive sound, size and
 * direction, then play one of the four ParticleEffects that OnCreated builds as children of the
 * scene's manager. Each kind has a single shared effect, so calls close together meet in the same
 * one, and blasts are thinned out for that reason.
 */
#include "game/ships/effects/EffectManager.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Scene.h"
#include "game/ships/effects/EffectRecords.h"
#include "game/ships/effects/EffectWorld.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/fuel/ResourceModule.h"
#include "game/ships/rockets/Rocket.h"
#include "game/tools/audio/SoundPlayer.h"

COMPONENT(EffectManager)

namespace {
constexpr double heavy = 50, medium = 5;  // tonnes
constexpr float burntVolume = 0.5f;       // against a part that is hit

// Effects rise along their up axis; who calls looks along it.
Rotation UpAlong(const Rotation& look) { return look * AngleAxis(90, Double3::right); }

// Taking a pointer to the member lets callers name an effect without checking first for a manager.
// Null comes back without one, and PlayEffect accepts that.
ParticleEffect* Shown(const Ref<ParticleEffect> EffectManager::*which) {
    return EffectManager::main ? (*EffectManager::main.*which).get() : nullptr;
}

// Where a hundred parts break at once, one blast shows for those right beside it: so each lives its time.
bool IsLostInAnother(const Double3& place, float size) {
    static Double3 lastPlace;
    static double lastTime = -1;
    // A part of size 0.5 counts as 1, so it is lost within 4 m and 0.12 s of the last blast; one
    // of size 2 within 8 m. If the clock has gone back, the old blast no longer counts.
    const bool isLost = Clock::time >= lastTime && Clock::time < lastTime + 0.12 &&
                        Double3::Distance(place, lastPlace) < 4 * std::max(size, 1.0f);
    // Only blasts that count are remembered, so lost ones don't prolong the wait: of three at 0,
    // 0.1 and 0.13 s in one place, the third shows again.
    if (!isLost) lastPlace = place, lastTime = Clock::time;
    return isLost;
}

constexpr double overTheSea = 0.8;  // metres: foam lies on the waves

void Splash(const char* sound, const Double3& place, const Rotation& rotation, float size) {
    if (ParticleEffect* splash = Shown(&EffectManager::splash_VFX))
        splash->Play(nullptr, {}, place + rotation * Double3::forward * overTheSea, UpAlong(rotation), {},
                     EffectManager::main->splashScale * size);
    SoundPlayer::PlaySFXClip({sound}, place);
}
}

EffectManager& EffectManager::AddTo(Scene& scene) {
    SceneObject& home = scene.Add("Effects");
    home.Add<EffectWorld>();
    return home.Add<EffectManager>();
}

void EffectManager::OnCreated() {
    const auto add = [this](const char* name) -> ParticleEffect& {
        return object().AddChild(name).Add<ParticleEffect>([&](ParticleEffect& effect) {
            // The child's name is also the name of its record.
            effect.effect = name;
            effect.audioClip = AudioClip{};  // heard where it happens
        });
    };
    explosionVFX = add("explosionVFX");
    destructionVFX = add("destructionVFX");
    splash_VFX = add("splash_VFX");
    partTerrainBump = add("partTerrainBump");
    // Without a record the scale stays 1.
    if (const EffectRecord* record = EffectRecords::Effect("splash_VFX")) splashScale = record->splashScale;
}

void EffectManager::PlayEffect(ParticleEffect* effect, const Double3& place, const Rotation& rotation,
                               const Double3& velocity, float size) {
    if (effect) effect->Play(nullptr, {}, place, rotation, velocity, size);
}

void EffectManager::PlayPartDestroyVFX(Part& part, bool isBurnt) {
    if (!part.waterCollider) return;  // it is in no world
    const bool isTank = part.GetModule<ResourceModule>();
    const Double3 place = part.transform().position();
    SoundPlayer::PlaySFXClip({isTank ? "explosion" : "destruction"}, place, isBurnt ? burntVolume : 1);
    const float size = part.GetPartSize() * 0.25f;
    const Rocket* rocket = part.object().GetAbove<Rocket>(true);
    // The view stops where the last part of the flown rocket ends: there this is seen.
    const bool viewStops = rocket && rocket->IsPlayer() && rocket->jointGroup.parts.size() == 1;
    // IsLostInAnother has to be asked first: it also remembers this blast, which would be skipped
    // for the last part if the order were swapped.
    if (IsLostInAnother(place, size) && !viewStops) return;
    // Tanks explode whether burnt or not, other parts only when burnt. The effect drifts on with
    // the rocket, but stands still where the view stops.
    PlayEffect(Shown(isTank || isBurnt ? &EffectManager::explosionVFX : &EffectManager::destructionVFX), place,
               part.transform().rotation(), rocket && rocket->rb && !viewStops ? rocket->rb->velocity() : Double3::zero,
               size);
}

void EffectManager::PlayPartTerrainBump(const Double3& place, const Double3& normal, float size, float speed) {
    // Size 4 at 16 m/s gives 2 * 8 / 5 = 3.2. The clamps keep the product between 0.5 and 9,
    // however light or hard the bump.
    const float scale = std::clamp(std::sqrt(size), 1.0f, 3.0f) * std::clamp(std::pow(speed, 0.75f) / 5, 0.5f, 3.0f);
    SoundPlayer::PlaySFXClip({"groundThud"}, place);
    PlayEffect(Shown(&EffectManager::partTerrainBump), place, UpAlong(LookRotation(normal)), {}, scale);
}

void EffectManager::PlaySplashVFX(Rocket& rocket, const Double3& place, const Rotation& rotation) {
    const double mass = rocket.rb->mass();
    // The limits themselves belong to the lighter class: 50 tonnes sound medium, 5 light.
    Splash(mass > heavy    ? "splashHeavy"
           : mass > medium ? "splashMedium"
                           : "splashLight",
           place, rotation, rocket.radius);
}

void EffectManager::PlaySplashVFX(const Double3& place, const Rotation& rotation, float volume) {
    Splash("splashLight", place, rotation, volume);
}
