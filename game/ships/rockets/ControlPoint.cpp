// Which part a rocket is flown from.
#include "game/ships/rockets/ControlModule.h"
#include "game/ships/rockets/HasControlSwitch.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketControl.h"

SceneObject* RocketControl::ControlFrom() {
    // A part that came off takes its control point along.
    const bool lost = !controlFrom || !controlFrom->IsBelow(rocket->object());
    // The point is kept between calls and sought again only when it is gone or no longer part of
    // this rocket.
    if (lost) RecalculateControlPoint();
    return controlFrom.get();
}

void RocketControl::RecalculateControlPoint() {
    if (ControlModule* module = ControlModule::Best(rocket->GetModules<ControlModule>())) {
        // Marking the pick makes it last: Best returns a marked module before it looks at
        // priorities.
        module->controlFromHere = true;
        controlFrom = module->object();
        return;
    }
    // Without a command module, the first switch with control serves, then the first part, then
    // the holder.
    for (HasControlSwitch* one : rocket->GetModules<HasControlSwitch>())
        if (one->HasControl()) {
            controlFrom = one->object();
            return;
        }
    const auto& parts = rocket->jointGroup.parts;
    controlFrom = parts.empty() ? rocket->partHolder.get() : &parts.front()->object();
}
