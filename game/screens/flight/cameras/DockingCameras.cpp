/*
 * Builds two switched-off cameras under one holder, for a picture made in two layers: the far one
 * draws the scaled world on black, the near one draws the rest over it, except for the map.
 */
#include "game/screens/flight/cameras/DockingCameras.h"

#include "engine/graphics/Camera.h"
#include "engine/scene/SceneObject.h"
#include "game/screens/flight/cameras/RendererExcluder.h"

DockingCameras DockingCameras::AddTo(SceneObject& parent) {
    DockingCameras made;
    made.holder = parent.AddChild("Docking Cameras");
    const auto add = [&](const char* name, int layers) -> Camera& {
        Camera& camera = made.holder->AddChild(name).Add<Camera>();
        camera.SetEnabled(false);
        camera.layers = layers;
        return camera;
    };
    made.scaledWorldCamera = add("Far", Layer::Mask(Layer::Scaled));
    made.scaledWorldCamera->nearPlane = 10;
    made.scaledWorldCamera->farPlane = 1e12;
    made.scaledWorldCamera->hasShadows = false;
    made.scaledWorldCamera->background = {0, 0, 0, 1};  // the panel doesn't shine through
    made.worldCamera = add("Near", ~Layer::Mask(Layer::Scaled) & ~Layer::Mask(Layer::Map));
    // Only the depth is cleared, so the far picture stays behind; this camera has to draw second.
    made.worldCamera->clear = CameraClear::Depth;
    made.worldCamera->nearPlane = 1.85;
    made.worldCamera->farPlane = 300000;
    made.excluder = made.worldCamera->object().Add<RendererExcluder>();
    return made;
}
