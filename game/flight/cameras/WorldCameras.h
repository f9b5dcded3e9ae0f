// The two cameras of scenes in space: one for what is near, and behind it one for planets, sun and stars.
#pragma once

#include "engine/graphics/Camera.h"
#include "game/flight/cameras/GameCamera.h"

class WorldCameras : public Component {
public:
    static WorldCameras& AddTo(Scene& scene);

    Ref<GameCamera> worldCamera;
    Ref<Camera> scaledWorldCamera;
};
