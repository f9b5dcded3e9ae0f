#include "game/tools/settings/menu/GeneralSettingsTab.h"

#include "game/tools/localisation/LanguageManager.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/dialogs/TextPopupMenu.h"

COMPONENT(GeneralSettingsTab)

GeneralSettingsTab& GeneralSettingsTab::AddTo(RectTransform& column) {
    GeneralSettingsTab& tab = column.object().Add<GeneralSettingsTab>();
    Make::Heading(column, Loc::Audio);
    tab.AddSlider(column, Loc::Music_Volume, &GeneralSettings::musicVolume);
    tab.AddSlider(column, Loc::Game_Volume, &GeneralSettings::gameVolume);
    tab.AddSlider(column, Loc::SFX_Volume, &GeneralSettings::sfxVolume);
    Make::Heading(column, Loc::User_Interface);
    tab.AddSlider(column, Loc::Scale, &GeneralSettings::uiScale, 0.8f, 1.2f);
    tab.AddSlider(column, Loc::Opacity, &GeneralSettings::uiOpacity);
    tab.AddLanguage(column);
    Make::Heading(column, Loc::Gameplay);
    RectTransform& place = Make::Setting(column, Loc::Allow_Multiple_Assemblies);
    tab.allowMultipleAssemblies = Make::Options(place, {Loc::Option_Off, Loc::Option_On});
    tab.allowMultipleAssemblies->onSelectedChanged.Add(
        &tab, [&tab](int index) { tab.settingsCopy.allowMultipleAssemblies = index > 0; });
    return tab;
}

void GeneralSettingsTab::AddSlider(RectTransform& column, TranslationText (*name)(), float GeneralSettings::*value,
                                   float from, float to) {
    UISlider& slider = Make::Slider(Make::Setting(column, name));
    slider.displayedRange_Start = from;
    slider.displayedRange_End = to;
    slider.valueRound = 0.01f;
    slider.onSlide = [this, value, from, to](float part) {
        settingsCopy.*value = std::lerp(from, to, part);
        if (value == &GeneralSettings::uiScale) settingsCopy.ApplyUIScale();
        else settingsCopy.ApplyVolumes();
    };
    rows.push_back({slider, value, from, to});
}

void GeneralSettingsTab::AddLanguage(RectTransform& column) {
    UIButton& button = Make::Button(Make::Setting(column, Loc::Language), "", Make::Plain, "language");
    button.rect().Fill(0, 7, 0, 7);
    languageButtonText = *button.object().GetBelow<TextElement>(true);
    button.onClick.Add(this, [this] {
        LanguageManager::OpenLanguageSelectMenu([this](const LanguageRef& chosen) { ChooseLanguage(chosen); });
    });
}

void GeneralSettingsTab::ChooseLanguage(const LanguageRef& chosen) {
    LanguageManager::LoadAndSetLanguage(chosen, [](const std::string& report) { TextPopupMenu::ShowText(report); });
    settingsCopy.language = chosen.codeName;
    settingsCopy.customLanguage = chosen.custom;
    ShowLanguage();
}

void GeneralSettingsTab::ShowLanguage() {
    languageButtonText->text =
        LanguageManager::GetDisplayName({settingsCopy.language, settingsCopy.customLanguage, "", ""});
}

void GeneralSettingsTab::OnOpenMenu(const GeneralSettings& settings) {
    settingsCopy = settings;
    for (const Row& row : rows) row.slider->Set((settings.*row.value - row.from) / (row.to - row.from));
    allowMultipleAssemblies->Select(settings.allowMultipleAssemblies);
    ShowLanguage();
}
