// A shell round the cargo, which opens when it is used. First form: it stays as it is drawn.
#pragma once

#include "engine/scene/ComponentType.h"

class FairingModule : public Component {
public:
    void Split() {}
    OPERATIONS(FairingModule, Split)
};
