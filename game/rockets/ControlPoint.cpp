// Which part a rocket is flown from.
#include "game/rockets/ControlModule.h"
#include "game/rockets/HasControlSwitch.h"
#include "game/rockets/Rocket.h"
#include "game/rockets/RocketControl.h"

namespace {
// A marked module wins at once, the first one if several are marked. Otherwise control counts
// before priority, and equals stay in the order the rocket gives them. Null if the rocket has no
// such module.
ControlModule* BestControlModule(const Rocket& rocket) {
    auto modules = rocket.GetModules<ControlModule>();
    for (ControlModule* module : modules)
        if (module->controlFromHere) return module;
    std::stable_sort(modules.begin(), modules.end(), [](const ControlModule* a, const ControlModule* b) {
        return std::pair(a->HasActiveControlModule(), a->controlFromHerePriority) >
               std::pair(b->HasActiveControlModule(), b->controlFromHerePriority);
    });
    return modules.empty() ? nullptr : modules.front();
}
}

SceneObject* RocketControl::ControlFrom() {
    // A part that came off takes its control point along.
    const bool lost = !controlFrom || !controlFrom->IsBelow(rocket->object());
    if (lost) RecalculateControlPoint();
    return controlFrom.get();
}

void RocketControl::RecalculateControlPoint() {
    if (ControlModule* module = BestControlModule(*rocket)) {
        // The mark makes the choice last: the next search finds it before looking at priorities.
        module->controlFromHere = true;
        controlFrom = module->object();
        return;
    }
    for (HasControlSwitch* one : rocket->GetModules<HasControlSwitch>())
        if (one->HasControl()) {
            controlFrom = one->object();
            return;
        }
    const auto& parts = rocket->jointGroup.parts;
    // With neither a module nor a switch in control, the first part has to do, or the part holder
    // if there are no parts.
    controlFrom = parts.empty() ? rocket->partHolder.get() : &parts.front()->object();
}
