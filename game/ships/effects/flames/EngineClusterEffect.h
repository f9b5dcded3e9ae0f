// Lets many engines burn as one great flame: each shows a little less, and one in their middle the rest.
#pragma once

#include "game/ships/effects/flames/FlameModule.h"

class EngineClusterEffect : public Component {
public:
    std::vector<Ref<FlameModule>> flames;
    Ref<FlameModule> clusterEffect;

    void Set(float throttle, float vacuum);

    FIELDS(EngineClusterEffect, flames, clusterEffect)
};
