/*
 * Reads, applies and saves the general settings. Load only returns values; PutIntoEffect hands
 * them to the sound player and to the interfaces of all loaded scenes, then tells its listeners.
 * Apply does that too and writes the file last.
 */
#include "game/tools/settings/GeneralSettings.h"

#include "engine/canvas/Canvas.h"
#include "engine/scene/Scene.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/core/Platform.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/settings/SettingsFile.h"
#include "game/tools/settings/UIOpacityGroup.h"

namespace {
FilePath File() { return StorageRoots::GetSettingsFolder().GetFile("GeneralSettings.json"); }
}

GeneralSettings GeneralSettings::Load() {
    GeneralSettings loaded;
    SettingsFile::Read(File(), loaded);
    // Shares outside 0 to 1 in the file are pulled to the nearer end; uiScale is limited where it
    // is used.
    for (float* share : {&loaded.musicVolume, &loaded.gameVolume, &loaded.sfxVolume, &loaded.uiOpacity})
        *share = std::clamp(*share, 0.0f, 1.0f);
    return loaded;
}

void GeneralSettings::Apply(const GeneralSettings& other) {
    *this = other;
    PutIntoEffect();
    SettingsFile::Write(File(), *this);
}

void GeneralSettings::PutIntoEffect() const {
    ApplyVolumes();
    ApplyUIScale();
    ApplyUIOpacity();
    onPutIntoEffect(*this);
}

void GeneralSettings::ApplyVolumes() const {
    SoundPlayer::SetMasterVolume(gameVolume);
    SoundPlayer::SetMusicVolume(musicVolume);
    SoundPlayer::SetSFXVolume(sfxVolume);
}

// Wide desktop windows have the height of usual ones, and small ones keep texts that can be read. Phones keep
// room for two thumbs and for all panels of a flight.
void GeneralSettings::ApplyUIScale() const {
    const float scale = std::clamp(uiScale, 0.8f, 1.2f);
    const bool isPC = Platform::IsPC();
    for (const auto& scene : Scenes::All())
        if (const SceneObject* root = scene->FindRoot("Canvas"))
            if (Canvas* canvas = root->Get<Canvas>()) {
                // Dividing makes things larger: at 1.2 the least size on a PC falls from 1440 to
                // 1200 units, so each unit takes up more of the window.
                canvas->referenceResolution = Platform::GetReferenceResolution() / scale;
                canvas->leastSize = isPC ? Vector2(1440) / scale : Vector2(810, 712);
                canvas->leastScale = isPC ? 0.5f * scale : 0;
            }
}

void GeneralSettings::ApplyUIOpacity() const {
    // Groups in scenes loaded later need another call.
    for (UIOpacityGroup* group : Scenes::FindAll<UIOpacityGroup>(true)) group->SetOpacity(uiOpacity);
}
