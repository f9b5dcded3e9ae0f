// What a camera keeps in sight: whatever stands before it opens up around it, with a soft edge.
// Shadows stay, and so does ground: all that throws no shadow.
#pragma once

#include <vector>

#include "engine/math/Double3.h"
#include "engine/scene/Ref.h"

class SceneObject;

struct Opening {
    Ref<SceneObject> thing;               // it and all below it are seen in any case
    std::vector<Ref<SceneObject>> whole;  // these don't open
    Double3 middle;                       // of the thing, in the world
    Double3 foot, up;                     // seen from above, nothing deeper than its foot stands before it
    double depth = 0.5;                   // metres: what is so near to its middle belongs to it
    double reach = 0;                     // metres around its middle; 0: closed
    bool IsOpen() const { return reach > 0 && thing; }
};
