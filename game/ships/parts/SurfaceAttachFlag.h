// Says whether parts may stick to the colliders below it, whatever the part as a whole says.
#pragma once

#include "engine/scene/ComponentType.h"

class SurfaceAttachFlag : public Component {
public:
    bool canSurfaceAttach = true;
    FIELDS(SurfaceAttachFlag, canSurfaceAttach)
};
