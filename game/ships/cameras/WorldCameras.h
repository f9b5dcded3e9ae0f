// The two cameras of scenes in space: one for what is near, and behind it one for planets, sun and stars.
#pragma once

#include "engine/graphics/Camera.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/space/orbits/Location.h"

class WorldCameras : public Component {
public:
    static inline Ref<WorldCameras> main;  // of the scene
    WorldCameras() { main = this; }
    static WorldCameras& AddTo(Scene& scene);

    Ref<GameCamera> worldCamera;
    Ref<Camera> scaledWorldCamera;

    // The view changed between turning with the ground and keeping to the stars: the camera looks on the same way.
    void TurnIntoFrame(const Location& oldView, const Location& newView);
};
