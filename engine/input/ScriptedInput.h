// Devices that a script moves, in place of the real ones while it exists.
//
//   ScriptedInput script;
//   script.Resize(1920, 1080);
//   script.MoveMouse({960, 540});
//   script.SetKey(Key::MouseLeft, true);
//   Frame::Run(1 / 60.0);                    // pressed in this frame
#pragma once

#include "engine/input/InputDevices.h"

class ScriptedInput : public InputDevices {
public:
    ScriptedInput();
    ~ScriptedInput();
    ScriptedInput(const ScriptedInput&) = delete;

private:
    InputDevices* before;
};
