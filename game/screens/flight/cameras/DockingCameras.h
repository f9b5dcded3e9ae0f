// The two cameras in a docking port. They draw only when they are asked to.
#pragma once

#include "engine/scene/Ref.h"

class Camera;
class RendererExcluder;
class SceneObject;

struct DockingCameras {
    Ref<SceneObject> holder;
    Ref<Camera> worldCamera, scaledWorldCamera;
    Ref<RendererExcluder> excluder;  // of the first
    static DockingCameras AddTo(SceneObject& parent);
};
