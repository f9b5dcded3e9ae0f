// What the player has chosen, read once before the first scene. The menu edits copies and hands them back.
#pragma once

#include "game/app/GeneralSettings.h"
#include "game/app/GraphicsSettings.h"

class Settings {
public:
    static void LoadSettings();
    static void PutIntoEffect();  // once, when the services run; new scenes follow by themselves

    static inline GeneralSettings generalSettings;
    static inline GraphicsSettings graphicsSettings;
};
