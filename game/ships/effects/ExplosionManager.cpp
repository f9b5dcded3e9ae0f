/*
 * Shows an effect where something blows up, with a shake of the camera and a sound, and remembers
 * the place in planet coordinates. UpdateEffectPositions turns that place back into the scene's,
 * so a moved origin does not carry the effect away. An entry leaves the list through RemoveEffect,
 * called by its own timer or by DestroyAllEffects.
 */
#include "game/ships/effects/ExplosionManager.h"

#include "engine/scene/Scene.h"
#include "game/ships/cameras/CameraShake.h"
#include "game/ships/effects/EffectRecords.h"
#include "game/ships/effects/VfxInstance.h"
#include "game/space/world/WorldView.h"
#include "game/tools/audio/SoundPlayer.h"

COMPONENT(ExplosionManager)

namespace {
constexpr double lifetime = 8;  // seconds of real time
}

void ExplosionManager::CreateExplosionLocalPos(const Double3& scenePosition, float size) {
    const EffectRecord* record = main ? EffectRecords::Effect(main->explosionTemplate) : nullptr;
    if (!record) return;
    SceneObject& object = main->object().scene().Add(main->explosionTemplate);
    object.transform.SetLocalScale(Double3::one * double(size));
    VfxInstance::Make(object, *record, false).Play(scenePosition, {});
    // Size 5 gives 5 * 0.1 + 0.5 = 1, and a size near 0 still shakes by a half.
    const float shake = size * 0.1f + 0.5f;
    CameraShake::Add(shake, shake, scenePosition);

    const auto effect =
        std::make_shared<ExplosionEffect>(ExplosionEffect{object, WorldView::ToPlanet_Pos(scenePosition), {}});
    effect->lifetimeRoutine = main->Start(main->RemoveAfterDelay(effect, lifetime));
    main->activeEffects.push_back(effect);
    SoundPlayer::PlaySFXClip(main->explosionAudio, object.transform);
}

// Waits with a weak pointer: the effect holds this routine, and a shared one here would keep both
// alive in a circle.
Task<> ExplosionManager::RemoveAfterDelay(std::weak_ptr<ExplosionEffect> effect, double seconds) {
    co_await RealSeconds(seconds);
    if (const auto found = effect.lock()) RemoveEffect(found);
}

// Callers pass a pointer of their own, not the list's: erasing ends that one, and the effect is
// still needed afterwards to stop its routine.
void ExplosionManager::RemoveEffect(const std::shared_ptr<ExplosionEffect>& effect) {
    if (effect->effectObject) effect->effectObject->Destroy();
    std::erase(activeEffects, std::shared_ptr(effect));
    effect->lifetimeRoutine.Stop();
}

void ExplosionManager::UpdateEffectPositions() {
    if (!main) return;
    for (const auto& effect : main->activeEffects)
        if (effect->effectObject)
            effect->effectObject->transform.SetPosition(WorldView::FromPlanet_Pos(effect->planetPosition));
}

void ExplosionManager::DestroyAllEffects() {
    while (main && !main->activeEffects.empty()) main->RemoveEffect(std::shared_ptr(main->activeEffects.front()));
}
