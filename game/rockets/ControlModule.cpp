/*
 * Chooses the control module a rocket is flown from and turns a module's two flags into text and
 * back. Best takes a marked module first and sorts the rest only if there is none.
 */
#include "game/rockets/ControlModule.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "game/rockets/HasControlSwitch.h"

COMPONENT(ControlModule)

namespace {
std::string Text(bool value) { return value ? "True" : "False"; }

// In any letter case, blanks around it. Anything else changes nothing.
void Read(std::string text, bool& value) {
    // Blanks inside the word go too, so "T rue" is read as true.
    std::erase_if(text, [](unsigned char c) { return std::isspace(c); });
    for (char& c : text) c = char(std::tolower(static_cast<unsigned char>(c)));
    if (text == "true" || text == "false") value = text == "true";
}
}

bool ControlModule::HasActiveControlModule() const {
    const auto* control = object().Get<HasControlSwitch>();
    return control && control->HasControl();
}

ControlModule* ControlModule::Best(std::vector<ControlModule*> modules) {
    for (ControlModule* module : modules)
        if (module->controlFromHere) return module;
    // Having control counts before priority: a module with control and priority 1 beats one
    // without and priority 9. Equals keep their order.
    std::ranges::stable_sort(modules, [](const ControlModule* a, const ControlModule* b) {
        return std::pair(a->HasActiveControlModule(), a->controlFromHerePriority) >
               std::pair(b->HasActiveControlModule(), b->controlFromHerePriority);
    });
    return modules.empty() ? nullptr : modules.front();
}

std::vector<std::string> ControlModule::Keys() const { return {"controlFromHere", "controlledFromHereBeforeDocking"}; }
std::vector<std::string> ControlModule::Values() const {
    return {Text(controlFromHere), Text(controlledFromHereBeforeDocking)};
}
void ControlModule::SetValues(const std::vector<std::string>& values) {
    // Same order as in Keys and Values. Both entries must be there, as the index is not checked.
    Read(values[0], controlFromHere);
    Read(values[1], controlledFromHereBeforeDocking);
}
