// Walls in the engine that stands in it. First form: it stays as it is drawn.
#pragma once

#include "engine/scene/ComponentType.h"

class BuildNode;

class InterstageModule : public Component {
public:
    void Adapt(BuildNode&) {}  // to what it hangs on in the building bay
    void ResetSize() {}
};
