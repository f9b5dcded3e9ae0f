// Moves a piece of a part between two poses. First form: it knows where it should go.
#pragma once

#include "engine/scene/ComponentType.h"

class AnimationModule : public Component {
public:
    float targetTime = 0;  // 0 at one end, 1 at the other

    FIELDS(AnimationModule, targetTime)
};
