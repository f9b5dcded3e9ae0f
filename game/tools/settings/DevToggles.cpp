/*
 * Keeps the developers' switches in a file and draws them as a list of checkboxes. Load puts saved
 * values into the static toggles; after that a click goes through SetValue, which notes the value,
 * writes the file and lets Show run the toggle's callback. The table of entries decides both what
 * is drawn and what is loaded, so a toggle missing from it gets neither a checkbox nor its saved
 * value.
 */
#include "game/tools/settings/DevToggles.h"

#include <map>

#include "engine/graphics/Graphics.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/settings/DevelopmentMode.h"
#include "game/tools/settings/Settings.h"
#include "game/tools/ui/dialogs/InfoMenu.h"

namespace {
using T = DevToggles;

// As they are drawn: a toggle, a heading, or neither for a gap
struct Entry {
    T::Toggle* toggle = nullptr;
    const char* heading = nullptr;
    // Only adds a note to the label; the checkbox still changes and saves the value.
    bool switchesNothing = false;
};
const Entry entries[] = {{&T::frameStatistics},
                         {&T::fpsOnly},
                         {nullptr, "Rendering"},
                         {&T::skipAtmosphereLutPreRender},
                         {&T::disableAniso},
                         {},
                         {&T::skipGenerateTex},
                         {&T::skipBipolarVariants},
                         {},
                         {&T::packVirtualTexture},
                         {&T::combineChunkMeshes},
                         {&T::frustumCullCombinedMeshes},
                         {nullptr, "Post processing"},
                         {&T::useNewPostStack, nullptr, true},
                         {&T::backgroundPP, nullptr, true},
                         {&T::backgroundBloom, nullptr, true},
                         {&T::backgroundColGrad, nullptr, true},
                         {&T::mainPP},
                         {&T::mainBloom},
                         {nullptr, "Misc"},
                         {&T::reentry},
                         {&T::groundObjects},
                         {nullptr, "Terrain generation"},
                         {&T::generateColliders},
                         {nullptr, "Dev toggles"},
                         {&T::disableAtmospheres},
                         {&T::disableClouds},
                         {&T::disableOceans},
                         {&T::disableDepthTexture, nullptr, true},
                         {&T::disablePlanetShaders}};

// Only those that were changed once. Names that no toggle has stay.
std::map<std::string, bool> savedValues;

FilePath File() { return StorageRoots::GetSettingsFolder().GetFile("QuickDevelopmentToggles.json"); }
}

void DevToggles::Load() {
    // Without a readable file the map is empty, and the toggles keep the values from their
    // declarations.
    savedValues = JsonWrapper::Load<std::map<std::string, bool>>(File()).value_or(std::map<std::string, bool>());
    for (const Entry& entry : entries)
        if (const auto saved = entry.toggle ? savedValues.find(entry.toggle->name) : savedValues.end();
            saved != savedValues.end())
            entry.toggle->value = saved->second;
    // The loop sets values without running their callbacks, so the shader keyword has to be set
    // here.
    ApplyKeywords();
}

void DevToggles::Toggle::SetValue(bool on) {
    // The name is the key in the file: renaming a toggle loses its saved value.
    savedValues[name] = on;
    JsonWrapper::SaveAsync(File(), savedValues, false);
    Show(on);
}

void DevToggles::Toggle::Show(bool on) {
    value = on;
    if (changed) changed();
}

void DevToggles::DrawToggles(InfoMenu& menu) {
    constexpr int gap = 10;
    // Follows development mode each time the list is drawn. Show leaves savedValues and the file
    // alone.
    frameStatistics.Show(DevelopmentMode::isOn());
    menu.DrawSpace(gap);
    menu.DrawCheckbox(
        "Development mode", [] { return DevelopmentMode::isOn().Value(); },
        [](bool on) { DevelopmentMode::isOn() = on; });
    menu.DrawSpace(gap);
    for (const auto& [toggle, heading, switchesNothing] : entries) {
        // A heading has no toggle either, so it gets a gap above its title; an empty entry is the
        // gap alone.
        if (!toggle) menu.DrawSpace(gap);
        if (heading) menu.DrawTitle(heading);
        if (toggle)
            menu.DrawCheckbox(
                toggle->name + (switchesNothing ? " (nothing to switch)" : ""),
                [toggle = toggle] { return toggle->value; }, [toggle = toggle](bool on) { toggle->SetValue(on); });
    }
    menu.DrawSpace(3 * gap);
}

void DevToggles::ApplyKeywords() { Graphics::SetKeyword("NO_ATMOSPHERE", disableAtmospheres); }

// PutIntoEffect reads disableAniso, mainPP and mainBloom itself, so running it again is enough.
void DevToggles::ApplyGraphics() { Settings::graphicsSettings.PutIntoEffect(); }
