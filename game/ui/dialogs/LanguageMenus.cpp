// What the language manager shows: the list of languages, and reports about incomplete ones.
#include "engine/log/Log.h"
#include "game/localisation/LanguageManager.h"
#include "game/ui/dialogs/MenuGenerator.h"
#include "game/ui/dialogs/TextPopupMenu.h"
#include "game/ui/screens/ScreenManager.h"

namespace {
// Translates the language manager's entries into menu options one for one. An empty entry stays
// empty and so becomes a gap in the list.
void OpenMenu(const std::vector<std::optional<LanguageManager::MenuEntry>>& entries) {
    std::vector<std::optional<MenuGenerator::Option>> options;
    for (const auto& entry : entries) {
        if (entry)
            options.push_back(MenuGenerator::Option{.text = entry->text, .action = entry->choose, .font = entry->font});
        else options.emplace_back();
    }
    // With an empty info text the menu shows the list alone.
    MenuGenerator::Open("", options);
}

// Hands the language manager its two ways to the screen during static initialisation. The constant
// exists just to run this lambda.
[[maybe_unused]] const bool lent = [] {
    LanguageManager::openMenu = OpenMenu;
    LanguageManager::showPopup = [](const std::string& text) {
        if (ScreenManager::main) TextPopupMenu::ShowText(text);
        else Log::Warning(text);  // before the first screen
    };
    return true;
}();
}
