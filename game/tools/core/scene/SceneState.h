// Which part of the game the player is in, told by the controller of its scene.
// Each controller puts itself here when it is created; once it is destroyed, its answer is no.
#pragma once

#include "engine/scene/Component.h"

class SceneState {
public:
    static bool IsHomeScene() { return bool(homeScreen); }
    static bool IsBuildScene() { return bool(buildManager); }
    static bool IsHubScene() { return bool(hubScreen); }
    static bool IsWorldScene() { return gameManager || terrainDemoHome; }
    static bool IsPlayerOnEva();  // an astronaut outside is flown

    static inline Ref<Component> homeScreen, buildManager, hubScreen, gameManager, terrainDemoHome;
};
