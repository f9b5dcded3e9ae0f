/*
 * Hands the lamp's colour and direction and two colours of its own to the listed materials, at the
 * start and again each frame, so changes show at once.
 */
#include "game/space/environment/light/MaterialLighting.h"

#include "engine/graphics/Light.h"
#include "engine/graphics/Material.h"
#include "engine/scene/SceneObject.h"

COMPONENT(MaterialLighting)

void MaterialLighting::ApplyLighting() const {
    if (!mainLight) return;
    for (const auto& material : materials) {
        if (!material) continue;
        material->Set("_Light", mainLight->colour);
        material->Set("_LightDir", -mainLight->transform().forward());  // towards it
        material->Set("_AmbientLight", ambientLight);
        material->Set("_OverlayFade", overlayFade);
    }
}
