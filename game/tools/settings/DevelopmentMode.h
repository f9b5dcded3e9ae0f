// Unlocks the developer tools. It is on while "DevelopmentMode.txt" lies in the folder of the saves.
#pragma once

#include "game/tools/core/Obs.h"

class DevelopmentMode {
public:
    static Bool_Local& isOn();

    // Three presses of the settings' title in a row switch it on.
    static void TriggerDown();
    static void TriggerUp();
};
