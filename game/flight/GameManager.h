// The flight scene: its start, and the order of its frame.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/orbits/Location.h"

class GameManager : public Component {
public:
    static inline Ref<GameManager> main;
    static constexpr int callOrder = -900;  // before what it doesn't call itself
    GameManager() { main = this; }

    bool isLoading = false;  // the ground under the view is on its way: nothing moves
    bool IsLoading() const { return isLoading; }

    // The view changed between turning with the ground and keeping to the stars: the camera looks on the same way.
    void TurnCameraIntoFrame(const Location& oldView, const Location& newView);

    void OnFrame() override;

private:
    // Where the world is seen from in this frame: the player's place, or else where it was.
    static Location GetViewLocation(const Location& fallback);
    bool MoveWorld();  // false while the planet under the view is on its way
};
