// Sound levels, interface and language, on a copy of the general settings. Levels, scale and language can be heard and
// seen at once; whoever cancels puts the old ones back.
#pragma once

#include "engine/scene/ComponentType.h"
#include "engine/scene/Event.h"
#include "game/tools/settings/GeneralSettings.h"

class RectTransform;
class TextElement;
struct LanguageRef;

class GeneralSettingsTab : public Component {
public:
    static GeneralSettingsTab& AddTo(RectTransform& column);
    void OnOpenMenu(const GeneralSettings& settings);
    GeneralSettings settingsCopy;

private:
    void AddSlider(RectTransform& column, class TranslationText (*name)(), float GeneralSettings::*value,
                   float from = 0, float to = 1);
    void AddSwitch(RectTransform& column, class TranslationText (*name)(), bool GeneralSettings::*value);
    void AddLanguage(RectTransform& column);
    void ChooseLanguage(const LanguageRef& chosen);
    void ShowLanguage();

    Event<> onOpen;  // each row shows its value
    Ref<TextElement> languageButtonText;
};
