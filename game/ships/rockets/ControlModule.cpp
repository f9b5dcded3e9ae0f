/*
 * Tells whether a command part can be flown from at present, picks the one that a rocket is flown
 * from, and saves the choice with the part.
 */
#include "game/ships/rockets/ControlModule.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "game/ships/parts/SavedValues.h"
#include "game/ships/rockets/HasControlSwitch.h"

COMPONENT(ControlModule)

bool ControlModule::HasActiveControlModule() const {
    const auto* control = object().Get<HasControlSwitch>();
    return control && control->HasControl();
}

// A chosen module wins even without active control. Otherwise control goes before priority: (true,
// 1) beats (false, 9), and equals keep their order.
ControlModule* ControlModule::Best(std::vector<ControlModule*> modules) {
    for (ControlModule* module : modules)
        if (module->controlFromHere) return module;
    std::ranges::stable_sort(modules, [](const ControlModule* a, const ControlModule* b) {
        return std::pair(a->HasActiveControlModule(), a->controlFromHerePriority) >
               std::pair(b->HasActiveControlModule(), b->controlFromHerePriority);
    });
    return modules.empty() ? nullptr : modules.front();
}

SavedValues ControlModule::Saved() {
    return {SavedWord("controlFromHere", controlFromHere),
            SavedWord("controlledFromHereBeforeDocking", controlledFromHereBeforeDocking)};
}
