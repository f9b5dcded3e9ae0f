// Sound levels, the interface and the language. Kept in GeneralSettings.json.
#pragma once

#include "engine/fields/Fields.h"
#include "engine/scene/Event.h"

struct GeneralSettings {
    // 0 to 1
    float musicVolume = 1, gameVolume = 1, sfxVolume = 1;
    float uiScale = 1;    // larger makes everything larger: 0.8 to 1.2
    float uiOpacity = 1;  // of panels with a UIOpacityGroup
    std::string language;
    bool customLanguage = false;  // a translation by a player
    bool allowMultipleAssemblies = false;
    FIELDS(GeneralSettings, musicVolume, gameVolume, sfxVolume, uiScale, uiOpacity, language, customLanguage,
           allowMultipleAssemblies)

    static GeneralSettings Load();
    void Apply(const GeneralSettings& other);  // takes over, puts into effect, writes the file
    void PutIntoEffect() const;
    static inline Event<const GeneralSettings&> onPutIntoEffect;  // also for each new scene

    void ApplyVolumes() const;
    // On all interfaces that are there
    void ApplyUIScale() const;
    void ApplyUIOpacity() const;
};
