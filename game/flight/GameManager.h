// The flight scene: its start, and the order of its frame. First form: whether it is loading.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/orbits/Location.h"

class GameManager : public Component {
public:
    static inline Ref<GameManager> main;
    GameManager() { main = this; }

    bool isLoading = false;
    bool IsLoading() const { return isLoading; }

    // The view changed between turning with the ground and keeping to the stars: the camera looks on the same way.
    void TurnCameraIntoFrame(const Location& /*oldView*/, const Location& /*newView*/) {}
};
