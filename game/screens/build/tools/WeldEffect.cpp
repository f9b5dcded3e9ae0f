/*
 * Marks a fresh joint with two bursts of particles, a fading point light and a sound chosen by
 * mass. The same object moves from joint to joint, so a new weld takes the light over from the
 * last one. The fade runs as a routine across frames, and the node it belongs to is remembered so
 * that detaching it can end the glow early.
 */
#include "game/screens/build/tools/WeldEffect.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/graphics/Light.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Scene.h"
#include "game/screens/build/tree/BuildNode.h"
#include "game/ships/effects/EffectRecords.h"
#include "game/ships/parts/MagnetPlace.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/ui/Look.h"

COMPONENT(WeldEffect)

namespace {
constexpr double glowTime = 0.3;  // seconds

float SizeOf(const Magnet* magnet) {
    // No magnet means a joint on a bare surface; it counts as size 0 and gives the smallest
    // effect.
    if (!magnet) return 0;
    if (magnet->shapeType == MagnetShape::Square) return magnet->squareWidth * 0.5f;
    return std::isnan(magnet->width_Radius) ? 0.1f : magnet->width_Radius;
}

// They fly out around the joint, whose direction is the object's forward axis.
ParticleSystem& AddParticles(SceneObject& weld, const char* name) {
    SceneObject& object = weld.AddChild(name);
    object.transform.SetLocalRotation(AngleAxis(90, Double3::right));
    ParticleSystem& made = object.Add<ParticleSystem>();
    if (const SystemRecord* record = EffectRecords::System(name)) record->SetUp(made);
    return made;
}

// Each limit belongs to the lighter sound: 20 tonnes still gives partSnapLight, 20.5 gives
// partSnapMedium.
const char* SoundFor(float tonnes) {
    if (tonnes <= 1) return "partSnapVeryLight";
    if (tonnes <= 20) return "partSnapLight";
    return tonnes <= 100 ? "partSnapMedium" : "partSnapHeavy";
}
}

WeldEffect& WeldEffect::AddTo(Scene& scene) {
    SceneObject& object = scene.Add("Weld");
    WeldEffect& effect = object.Add<WeldEffect>();
    effect.weldSparks = AddParticles(object, "Weld_Sparks");
    effect.weldGlare = AddParticles(object, "Weld_Glare");
    effect.weldGlow = object.AddChild("Glow").Add<Light>([](Light& light) {
        light.kind = LightKind::Point;
        light.colour = Look::amber;
        light.castsShadows = false;
    });
    effect.weldGlow->object().SetActive(false);
    return effect;
}

void WeldEffect::Play(const MagnetConnection& connection) {
    // The child's magnet gives place and direction if there is one, otherwise the parent's, so at
    // least one of them has to be set.
    const bool onChild = connection.childMagnet;
    const Part& part = *(onChild ? connection.child : connection.parent)->part;
    const Magnet& magnet = *(onChild ? connection.childMagnet : connection.parentMagnet);
    const Double3 direction = part.transform().DirectionToWorld(Double3(magnet.direction));
    transform().SetPose(PlaceOf(part, magnet), LookRotation(direction));

    const float size = std::min(SizeOf(connection.childMagnet), SizeOf(connection.parentMagnet));
    const float scale = 0.25f * size + 0.75f;
    transform().SetLocalScale(Double3::one * double(scale));
    // Dividing by scale takes the object's own scale back out. For size 5 the scale is 2 and the
    // radius 3.125, which is 6.25 once scaled, or 1.25 times the size.
    for (const auto& emitter : {weldSparks, weldGlare}) emitter->source.radius = size * 1.25f / scale;
    const int sparks = int(size * 10) + 30;
    weldSparks->Emit(sparks);
    weldGlare->Emit(5 * sparks);
    weldGlow->range = 3 + 3 * size;
    glowing = connection.child;
    // An older fade would otherwise go on dimming the light and switch it off during the new glow.
    ending.Stop();
    ending = Start(EndGlow());
    SoundPlayer::PlayUIClip({SoundFor(connection.child->part->mass)});
}

Task<> WeldEffect::EndGlow() {
    weldGlow->object().SetActive(true);
    for (double left = glowTime; left > 0; left -= Clock::unscaledFrameStep) {
        weldGlow->strength = 8 * left / glowTime;
        co_await NextFrame();
    }
    weldGlow->object().SetActive(false);
    glowing = nullptr;
}

void WeldEffect::OnDetached(BuildNode& branch) {
    if (!glowing) return;
    branch.ForEach([&](const BuildNode& node) {
        if (&node != glowing) return;
        ending.Stop();
        weldGlow->object().SetActive(false);
    });
    // After a stop the node is forgotten; if it was not in this branch, the fade still runs and
    // the pointer stays.
    if (!ending.IsRunning()) glowing = nullptr;
}
