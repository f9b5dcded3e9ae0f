// Marks a part from which a rocket can be flown. First form: which one the player chose.
#pragma once

#include "engine/scene/ComponentType.h"

class ControlModule : public Component {
public:
    bool controlFromHere = false, controlledFromHereBeforeDocking = false;
};
