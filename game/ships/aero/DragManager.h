// How much the air holds a rocket back, for a flow from any side. What others cover counts for nothing:
// parts inside a fairing, and the faces at which parts are joined.
#pragma once

#include "engine/scene/Ref.h"
#include "game/ships/aero/DragFace.h"

class DragModule;
class Part;
class Rocket;

// What the wind meets of a rocket, which keeps it for DragManager.
struct RocketDrag {
    std::vector<Face> fixed;           // in the space of the part holder; faces under joints take away
    std::vector<Ref<DragModule>> own;  // whose parts move, or know their drag by themselves
};

struct DragManager {
    static void OnSetParts(Rocket& rocket);  // whenever its parts change, or a fairing opens
    static DragSample GetDrag(const Rocket& rocket, const Vector3& flow);
};
