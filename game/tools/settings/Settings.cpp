/*
 * Loads the settings, keeps the keyboard and gamepad bindings in effect, and applies general and
 * graphics settings now and in each scene loaded later; LoadSettings has to run before
 * PutIntoEffect, which works on what was read.
 */
#include "game/tools/settings/Settings.h"

#include "engine/scene/Scene.h"
#include "game/tools/settings/DevToggles.h"

namespace {
KeybindingSettings& Bindings(bool controller) {
    // Built on first use, so whoever asks before LoadSettings gets the default keys.
    static KeybindingSettings keyboard = KeybindingSettings::Defaults(false), pad = KeybindingSettings::Defaults(true);
    return controller ? pad : keyboard;
}
}

const KeybindingSettings& Settings::keyboardBindings() { return Bindings(false); }
const KeybindingSettings& Settings::controllerBindings() { return Bindings(true); }

void Settings::Use(const KeybindingSettings& keyboard, const KeybindingSettings& controller) {
    Bindings(false) = keyboard;
    Bindings(true) = controller;
    KeyBinding::Use(keyboard.WorkingIn(true), keyboard.WorkingIn(false));
}

void Settings::LoadSettings() {
    generalSettings = GeneralSettings::Load();
    graphicsSettings = GraphicsSettings::Load();
    DevToggles::Load();
    Use(KeybindingSettings::Load(false), KeybindingSettings::Load(true));
}

void Settings::PutIntoEffect() {
    generalSettings.PutIntoEffect();
    graphicsSettings.PutIntoEffect();
    // Each call adds another listener, so a second one would repeat this work for every scene.
    Scenes::onLoaded.Add([](Scene&) {
        generalSettings.PutIntoEffect();
        graphicsSettings.ApplyToNewScene();
    });
}
