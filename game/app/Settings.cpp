/*
 * Loads and applies both groups of settings; a listener reapplies the general ones after each
 * scene load.
 */
#include "game/app/Settings.h"

#include "engine/scene/Scene.h"

void Settings::LoadSettings() {
    generalSettings = GeneralSettings::Load();
    graphicsSettings = GraphicsSettings::Load();
}

void Settings::PutIntoEffect() {
    generalSettings.PutIntoEffect();
    graphicsSettings.PutIntoEffect();
    Scenes::onLoaded.Add([](Scene&) { generalSettings.PutIntoEffect(); });
}
