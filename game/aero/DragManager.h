// How much the air holds a rocket back, for a flow from any side. What others cover counts for nothing:
// parts inside a fairing, and the faces at which parts are joined.
#pragma once

#include "engine/scene/Ref.h"
#include "game/aero/DragFace.h"

class DragModule;
class Part;
class Rocket;

// A part in the wind. Each rocket keeps its own.
struct DragPart {
    Ref<Part> part;
    Ref<DragModule> module;
};

struct DragManager {
    static void OnSetParts(Rocket& rocket);  // whenever its parts change, or a fairing opens
    static DragSample GetDrag(const Rocket& rocket, const Vector3& flow);
};
