// The keys of the flight itself: stages, time warp, who is flown. A press acts once, however long it lasts.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/tools/ui/input/InputAxis.h"

class StageButton;
struct KeybindingSettings;

class FlightKeyInputs : public Component {
public:
    Ref<StageButton> stageButton;

    void OnStart() override;
    void ProcessInputs();  // once a frame, while no menu is open over the flight

private:
    void BindKeys(const KeybindingSettings& bindings);

    KeyInput stageKey, mapKey, slowerKey, fasterKey, nextPlayerKey, previousPlayerKey, saveKey, loadKey;
};
