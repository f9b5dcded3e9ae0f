// The current language: which there are, loading one, and the news that it changed. Main thread only.
#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/scene/Event.h"
#include "game/tools/localisation/LanguageRef.h"

class LanguageManager {
public:
    using Report = std::function<void(const std::string& text)>;

    // At the start of the game: speaks the saved language and writes the example for translators.
    static void Start(const LanguageRef& saved);

    // Choosing
    static std::vector<LanguageRef> GetOfficialLanguages();
    static std::vector<std::optional<LanguageRef>> GetAvailableLanguages();  // none: a gap before the custom ones
    static std::string GetDisplayName(const LanguageRef& language);
    static void OpenLanguageSelectMenu(std::function<void(const LanguageRef&)> onChosen);

    // The report names the keys that the file lacks, and those that the game doesn't know.
    // English stands in for missing texts, and for languages that can't be loaded. The fonts follow by themselves.
    static void LoadAndSetLanguage(const LanguageRef& language, const Report& report = nullptr);
    static inline Event<> OnLanguageChanged;

    // What the interface lends. Nothing is shown without it.
    struct MenuEntry {
        std::string text, font;  // font: empty for the menu's own
        std::function<void()> choose;
    };
    static inline std::function<void(std::vector<std::optional<MenuEntry>>)> openMenu;
    static inline std::function<void(const std::string& text)> showPopup;
};
