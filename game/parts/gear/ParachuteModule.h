// Opens canopies in the air. First form: it stays packed.
#pragma once

#include "engine/scene/ComponentType.h"

class ParachuteModule : public Component {
public:
    void ActivatePart() {}
    OPERATIONS(ParachuteModule, ActivatePart)
};
