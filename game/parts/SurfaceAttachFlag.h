// Says for the colliders below it whether parts may stick to their surface, whatever the part itself says.
#pragma once

#include "engine/scene/ComponentType.h"

class SurfaceAttachFlag : public Component {
public:
    bool canSurfaceAttach = true;
    FIELDS(SurfaceAttachFlag, canSurfaceAttach)
};
