// Sound levels, interface and language, on a copy of the general settings. Levels, scale and language can be heard and
// seen at once; whoever cancels puts the old ones back.
#pragma once

#include <vector>

#include "engine/scene/ComponentType.h"
#include "game/tools/settings/GeneralSettings.h"

class OptionSelector;
class RectTransform;
class TextElement;
class UISlider;
struct LanguageRef;

class GeneralSettingsTab : public Component {
public:
    static GeneralSettingsTab& AddTo(RectTransform& column);
    void OnOpenMenu(const GeneralSettings& settings);
    GeneralSettings settingsCopy;

private:
    struct Row {
        Ref<UISlider> slider;
        float GeneralSettings::*value;
        float from, to;
    };
    void AddSlider(RectTransform& column, class TranslationText (*name)(), float GeneralSettings::*value,
                   float from = 0, float to = 1);
    void AddLanguage(RectTransform& column);
    void ChooseLanguage(const LanguageRef& chosen);
    void ShowLanguage();

    std::vector<Row> rows;
    Ref<TextElement> languageButtonText;
    Ref<OptionSelector> allowMultipleAssemblies;
};
