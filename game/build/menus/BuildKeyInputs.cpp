/*
 * Turns four keys into selection and undo calls in the building bay. Keyboard and controller
 * bindings feed the same four inputs, so the rest of the code needn't know which device was used.
 * Each frame reads the inputs and then acts on those that are down, unless the main screen takes
 * no keys.
 */
#include "game/build/menus/BuildKeyInputs.h"

#include "game/build/BuildManager.h"
#include "game/build/PartBuilder.h"
#include "game/build/undo/UndoManager.h"
#include "game/settings/Settings.h"
#include "game/ui/input/InputSources.h"
#include "game/ui/screens/ScreenManager.h"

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
}

void BuildKeyInputs::OnFrame() {
    // Comes before the screen check, so that the inputs keep following the keys while a menu is
    // open.
    for (KeyInput* key : {&deleteInput, &redoInput, &undoInput, &selectAllInput}) key->UpdateValue();
    if (!BuildManager::main->mainScreen->TakesKeys()) return;  // a menu is open, or was until now
    PartBuilder& builder = *BuildManager::main->builder;
    if (deleteInput.down) builder.DestroyAllSelected();
    if (selectAllInput.down) builder.SelectAllParts();
    if (redoInput.down) UndoManager::main->RedoStep();
    if (undoInput.down) UndoManager::main->UndoLastStep();
}
