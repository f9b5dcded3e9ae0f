/*
 * Lists the languages to choose from and offers them in a menu. Official ones come from a file in
 * the game's content, custom ones from the text files in the player's folder; the menu and the
 * display names both build on the joined list.
 */
#include "engine/files/Files.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/localisation/LanguageManager.h"

std::vector<LanguageRef> LanguageManager::GetOfficialLanguages() {
    // Read once and kept; if the file can't be loaded, English alone is offered.
    static const std::vector<LanguageRef> languages =
        JsonWrapper::TryLoad<std::vector<LanguageRef>>(
            FilePath((Files::Content() / "Translations/languages.json").string()))
            .value_or(std::vector{LanguageRef{"English", false, "English", ""}});
    return languages;
}

std::vector<std::optional<LanguageRef>> LanguageManager::GetAvailableLanguages() {
    const auto official = GetOfficialLanguages();
    std::vector<std::optional<LanguageRef>> available(official.begin(), official.end());
    // Looked through anew at each call. "German.txt" becomes "German (Custom)", which IsSame tells
    // from an official German by the custom flag.
    const FolderPath custom = StorageRoots::GetCustomTranslationsFolder();
    const auto files = custom.FolderExists() ? custom.GetFiles() : std::vector<FilePath>();
    if (!files.empty()) available.push_back(std::nullopt);
    for (const FilePath& file : files) {
        const std::string name = file.GetNameWithoutExtension();
        if (file.GetExtension() == "txt" && name != "Example" && name != "READ_ME")
            available.push_back(LanguageRef{name, true, name + " (Custom)", ""});
    }
    return available;
}

std::string LanguageManager::GetDisplayName(const LanguageRef& language) {
    for (const auto& available : GetAvailableLanguages())
        if (available && available->IsSame(language)) return available->displayName;
    return language.codeName.empty() || language.codeName == "Default" ? "English" : "-";
}

void LanguageManager::OpenLanguageSelectMenu(std::function<void(const LanguageRef&)> onChosen) {
    if (!openMenu) return;
    std::vector<std::optional<MenuEntry>> entries;
    // Each entry keeps its own copy of the language and the callback, since this list may be gone
    // when the player chooses.
    for (const auto& language : GetAvailableLanguages()) {
        if (language)
            entries.push_back(MenuEntry{language->displayName, language->overrideFont,
                                        [onChosen, language] { onChosen(*language); }});
        else entries.push_back(std::nullopt);
    }
    openMenu(std::move(entries));
}
