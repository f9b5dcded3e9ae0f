// Tells whether something of the same rocket stands right in front of a place on a part.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/ships/parts/PartModules.h"

class CoverCheck final : public Component, public I_HasRocket {
public:
    Vector3 rayStart{0}, rayDirection{0, 1, 0};  // along its own axes
    float rayLength = 1;                         // metres

    bool IsCovered() const;

    FIELDS(CoverCheck, rayStart, rayDirection, rayLength)
};
