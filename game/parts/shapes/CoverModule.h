// Covers that a part can wear in the building bay. First form: there are none.
#pragma once

#include "engine/scene/ComponentType.h"

class CoverModule : public Component {
public:
    int modeIndex = 0;
    // What is attached moves along; a change by the player is recorded, in an undo step of its own or the open one.
    void ApplyMode(int mode, bool /*moveAttached*/, bool /*record*/, bool /*newStep*/) { modeIndex = mode; }
};
