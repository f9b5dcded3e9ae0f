// Whoever is outside stays in sight: where a ship or a building stands between him and the camera on its object,
// it opens up around him, while the camera is near.
#pragma once

#include "engine/scene/ComponentType.h"

class Astronaut_EVA;

class WalkerInSight : public Component {
public:
    bool IsHidden(const Astronaut_EVA& walker) const;

    void OnCreated() override;
    void OnLateFrame() override;

private:
    void FollowWalker();        // right before the picture, where he is shown
    float open = 0, speed = 0;  // 0 to 1, and a second
};
