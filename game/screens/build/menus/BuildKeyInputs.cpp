/*
 * Reads the bay's keys each frame and passes presses on to the builder and the undo steps.
 * Keyboard and controller bindings feed the same inputs, so the actions needn't know which device
 * was used.
 */
#include "game/screens/build/menus/BuildKeyInputs.h"

#include "game/screens/build/BuildManager.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/undo/UndoManager.h"
#include "game/tools/settings/Settings.h"
#include "game/tools/ui/input/InputSources.h"
#include "game/tools/ui/screens/ScreenManager.h"

COMPONENT(BuildKeyInputs)

void BuildKeyInputs::OnStart() {
    BindKeys(Settings::keyboardBindings());
    BindKeys(Settings::controllerBindings());
}

void BuildKeyInputs::BindKeys(const KeybindingSettings& bindings) {
    InputSources::BindKeysToButtons({{&bindings.deleteSelected, &deleteInput},
                                     {&bindings.selectAll, &selectAllInput},
                                     {&bindings.undo, &undoInput},
                                     {&bindings.redo, &redoInput}});
    // Both binding arrays must follow the order of the inputs: left before right here, and
    // forward, left, back, right below.
    for (std::size_t i = 0; i < rollInputs.size(); ++i)
        InputSources::BindKeysToButtons({{&bindings.rotatePart[i], &rollInputs[i]}});
    for (std::size_t i = 0; i < tipInputs.size(); ++i)
        InputSources::BindKeysToButtons({{&bindings.flipPart[i], &tipInputs[i]}});
}

void BuildKeyInputs::OnFrame() {
    // Updated before the check for menus, so that the inputs keep up with the keys while a menu is
    // open.
    for (KeyInput* key : {&deleteInput, &redoInput, &undoInput, &selectAllInput}) key->UpdateValue();
    for (KeyInput& key : rollInputs) key.UpdateValue();
    for (KeyInput& key : tipInputs) key.UpdateValue();
    if (!BuildManager::main->mainScreen->TakesKeys()) return;  // a menu is open, or was until now
    PartBuilder& builder = *BuildManager::main->builder;
    // Deleting comes before selecting, so both keys in one frame remove the old selection and
    // select what is left.
    if (deleteInput.down) builder.DestroyAllSelected();
    if (selectAllInput.down) builder.SelectAllParts();
    if (redoInput.down) UndoManager::main->RedoStep();
    if (undoInput.down) UndoManager::main->UndoLastStep();
    for (const bool toTheRight : {false, true})
        if (rollInputs[toTheRight].down) builder.RollHeld(toTheRight);
    // In the order of `tipInputs`: its second key, at index 1, tips to the left, which is -right.
    const Double3 sides[] = {Double3::forward, -Double3::right, -Double3::forward, Double3::right};
    for (std::size_t i = 0; i < tipInputs.size(); ++i)
        if (tipInputs[i].down) builder.TipHeld(sides[i]);
}
