// The colours and the pattern of a part. First form: it wears those of its shape.
#pragma once

#include "engine/scene/ComponentType.h"

class SkinModule : public Component {
public:
    void ApplySkin() {}  // again, after its materials were exchanged
};
