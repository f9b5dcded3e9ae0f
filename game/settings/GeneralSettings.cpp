/*
 * Reads the general settings, saves them and hands them to sound and interface. Load only returns
 * them: PutIntoEffect has to follow before they are heard or seen. Apply does both that and the
 * saving.
 */
#include "game/settings/GeneralSettings.h"

#include "engine/canvas/Canvas.h"
#include "engine/scene/Scene.h"
#include "game/audio/SoundPlayer.h"
#include "game/core/Platform.h"
#include "game/core/files/JsonWrapper.h"
#include "game/core/files/StorageRoots.h"
#include "game/settings/UIOpacityGroup.h"

namespace {
FilePath File() { return StorageRoots::GetSettingsFolder().GetFile("GeneralSettings.json"); }
}

GeneralSettings GeneralSettings::Load() {
    GeneralSettings loaded = JsonWrapper::TryLoad<GeneralSettings>(File()).value_or(GeneralSettings());
    // Shares outside 0 to 1, as from a file edited by hand, are pulled back in. `uiScale` isn't
    // among them: ApplyUIScale limits it where it is used.
    for (float* share : {&loaded.musicVolume, &loaded.gameVolume, &loaded.sfxVolume, &loaded.uiOpacity})
        *share = std::clamp(*share, 0.0f, 1.0f);
    return loaded;
}

void GeneralSettings::Apply(const GeneralSettings& other) {
    *this = other;
    PutIntoEffect();
    JsonWrapper::Save(File(), *this, false);
}

void GeneralSettings::PutIntoEffect() const {
    SoundPlayer::SetMasterVolume(gameVolume);
    SoundPlayer::SetMusicVolume(musicVolume);
    SoundPlayer::SetSFXVolume(sfxVolume);
    ApplyUIScale();
    ApplyUIOpacity();
    // Comes last, so that listeners find volumes, scale and opacity already set.
    onPutIntoEffect(*this);
}

// Divides, because a smaller reference makes everything on the canvas larger: at 1.2, a width of
// 1920 becomes 1600. Scenes without a root "Canvas" are passed over.
void GeneralSettings::ApplyUIScale() const {
    for (const auto& scene : Scenes::All())
        if (const SceneObject* root = scene->FindRoot("Canvas"))
            if (Canvas* canvas = root->Get<Canvas>())
                canvas->referenceResolution = Platform::GetReferenceResolution / std::clamp(uiScale, 0.8f, 1.2f);
}

void GeneralSettings::ApplyUIOpacity() const {
    for (UIOpacityGroup* group : Scenes::FindAll<UIOpacityGroup>(true)) group->SetOpacity(uiOpacity);
}
