// The list of a rocket's stages, in which the player moves them and their parts. First form: it takes every call.
#pragma once

#include "engine/scene/ComponentType.h"

struct StagingData;

class StageEditor : public Component {
public:
    void SetTarget(StagingData*) {}  // or none
    void SetActive(bool) {}          // shows the list
    void ClearSelection() {}
};
