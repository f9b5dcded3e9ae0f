/*
 * Builds the rows for sound, interface, language and gameplay, and ties each to settingsCopy. A
 * row writes the player's choice into the copy and registers with onOpen to show the copy's value
 * again. OnOpenMenu therefore fills the copy first and fires onOpen second. The saved settings are
 * not written here: the menu takes the copy when the player applies it.
 */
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
    tab.AddSwitch(column, Loc::Allow_Multiple_Assemblies, &GeneralSettings::allowMultipleAssemblies);
    return tab;
}

void GeneralSettingsTab::AddSlider(RectTransform& column, TranslationText (*name)(), float GeneralSettings::*value,
                                   float from, float to) {
    UISlider& slider = Make::Slider(Make::Setting(column, name));
    slider.displayedRange_Start = from;
    slider.displayedRange_End = to;
    slider.valueRound = 0.01f;
    // The slider reports its position as a part from 0 to 1. For the scale, with ends 0.8 and 1.2,
    // a part of 0.25 stores 0.9.
    slider.onSlide = [this, value, from, to](float part) {
        settingsCopy.*value = std::lerp(from, to, part);
        if (value == &GeneralSettings::uiScale) settingsCopy.ApplyUIScale();
        else settingsCopy.ApplyVolumes();
    };
    // The inverse of onSlide: a scale of 1 gives (1 - 0.8) / 0.4 = 0.5, the middle. The two ends
    // must differ, or this divides by zero.
    onOpen.Add(&slider, [=, this, &slider] { slider.Set((settingsCopy.*value - from) / (to - from)); });
}

void GeneralSettingsTab::AddSwitch(RectTransform& column, TranslationText (*name)(), bool GeneralSettings::*value) {
    OptionSelector& selector = Make::Options(Make::Setting(column, name), {Loc::Option_Off, Loc::Option_On});
    selector.onSelectedChanged.Add(this, [this, value](int index) { settingsCopy.*value = index > 0; });
    // The bool serves as option number: false is 0, Off, and true is 1, On, so the captions above
    // must keep their order.
    onOpen.Add(&selector, [=, this, &selector] { selector.Select(settingsCopy.*value); });
}

void GeneralSettingsTab::AddLanguage(RectTransform& column) {
    UIButton& button = Make::Button(Make::Setting(column, Loc::Language), "", Make::Plain, "language");
    button.rect().Fill(0, 7, 0, 7);
    languageButtonText = *button.object().GetBelow<TextElement>(true);
    button.onClick.Add(this, [this] {
        LanguageManager::OpenLanguageSelectMenu([this](const LanguageRef& chosen) { ChooseLanguage(chosen); });
    });
    onOpen.Add(this, &GeneralSettingsTab::ShowLanguage);
}

// The language is loaded at once, then noted in the copy. SettingsMenu::Cancel compares the copy
// with the saved language to see whether the old one must be loaded again, so both fields have to
// be set here.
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
    onOpen();
}
