#include "game/icons/PartPose.h"

#include "game/parts/Part.h"
#include "game/parts/engines/BoosterModule.h"
#include "game/parts/engines/EngineModule.h"
#include "game/parts/engines/RcsModule.h"
#include "game/parts/mechanisms/DetachModule.h"

namespace {
void PutOutFires(const Part& part) {
    for (EngineModule* engine : part.GetModules<EngineModule>()) engine->effects.ResetEffects();
    for (BoosterModule* booster : part.GetModules<BoosterModule>()) booster->effects.ResetEffects();
    for (RcsModule* block : part.GetModules<RcsModule>())
        for (Thruster& thruster : block->thrusters)
            if (thruster.effect) thruster.effect->Clear();
}

// Docking ports don't count: they come apart, but that is not what they are for.
bool IsSeparator(const Part& part) {
    const DetachModule* separator = part.GetModule<DetachModule>();
    return separator && !separator->isDockingPort;
}

// From the front a little to the left, and how far from above.
PartPose From(double left, double above) {
    return {{above, 180 + left, 0}, {55, 180 + left + 42, 0}};  // the sun stands high behind the camera's left shoulder
}
}

PartPose PartPose::Take(Part& part, bool showArrows) {
    PutOutFires(part);
    if (part.GetModule<EngineModule>()) return From(10, 5);
    if (IsSeparator(part)) {
        if (SceneObject* arrows = part.object().FindChild("Icon Arrows")) arrows->SetActive(showArrows);
        return From(30, 15);
    }
    return part.IsHeatShield() ? From(30, -30) : From(30, 20);
}
