// The keys of the building bay.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/tools/ui/input/InputAxis.h"

struct KeybindingSettings;

class BuildKeyInputs : public Component {
public:
    void OnStart() override;
    void OnFrame() override;

private:
    void BindKeys(const KeybindingSettings& bindings);

    KeyInput deleteInput, selectAllInput, undoInput, redoInput;
    std::array<KeyInput, 2> rollInputs;  // what is held: left, right
    std::array<KeyInput, 4> tipInputs;   // forward, left, back, right
};
