// A ship that has landed in a wood stays in sight: the plants before it fade.
#pragma once

#include "engine/scene/ComponentType.h"

class ShipInSight : public Component {
public:
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    float speed = 0;  // of the fading, a second
};
