/*
 * Switches the listed renderers off just before this object's camera draws and on again right
 * after it. Those that are gone by then are passed over.
 */
#include "game/screens/flight/cameras/RendererExcluder.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"

COMPONENT(RendererExcluder)

void RendererExcluder::OnCreated() {
    Camera& camera = *object().Get<Camera>();
    camera.beforeDrawing.Add(this, [this] { Toggle(false); });
    camera.afterDrawing.Add(this, [this] { Toggle(true); });
}

void RendererExcluder::Toggle(bool shown) const {
    for (const Ref<Renderer>& renderer : excludeRenderers)
        if (renderer) renderer->SetEnabled(shown);
}
