// The one reader of fingers, mouse and zoom triggers: turns them into presses, drags and zooms
// and tells the elements under them. The screen manager lets it read once a frame, before anyone else's turn.
#pragma once

#include "game/ui/input/KeyBinding.h"

class IScreenInputElement;

class TouchInput {
public:
    static void GetInputs();
    static int GetTouchesCountOnElement(const IScreenInputElement& element);

    // Zoom by gamepad; the controller settings may set others. Building needs no enabling button.
    static inline KeyBinding cameraZoom[2] = {KeyBinding(false, "Roll", "Trigger-Left"),
                                              KeyBinding(true, "Roll", "Trigger-Right")};  // away, closer
    static inline KeyBinding enableTriggerZoom = KeyBinding::FromKey(Key::Gamepad0 + 6);
};
