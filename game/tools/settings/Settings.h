// What the player has chosen, read once before the first scene. The menu edits copies and hands them back.
//
// A new one is a field in GeneralSettings.h, named in its FIELDS as well, a text, and a row in GeneralSettingsTab.cpp:
//
//   tab.AddSwitch(column, Loc::Show_Names, &GeneralSettings::showsNames);
//   if (Settings::generalSettings.showsNames) ...
//
// Graphics and keys have such places of their own: GraphicsSettingsTab.cpp, KeybindingsTab.cpp.
#pragma once

#include "game/tools/settings/GeneralSettings.h"
#include "game/tools/settings/GraphicsSettings.h"
#include "game/tools/settings/KeybindingSettings.h"

class Settings {
public:
    static void LoadSettings();
    static void PutIntoEffect();  // once, when the services run; new scenes follow by themselves

    static inline GeneralSettings generalSettings;
    static inline GraphicsSettings graphicsSettings;

    // Whoever needs a key looks it up each time: the player may change it.
    static const KeybindingSettings& keyboardBindings();
    static const KeybindingSettings& controllerBindings();
    static void Use(const KeybindingSettings& keyboard, const KeybindingSettings& controller);
};
