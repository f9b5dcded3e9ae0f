/*
 * Fills a Dialog with options in the given order, all in its list. An empty entry becomes a gap,
 * an empty infoText adds no text, and a disabled option is still added.
 */
#include "game/tools/ui/dialogs/MenuGenerator.h"

#include "game/tools/ui/dialogs/Dialog.h"

namespace {
void AddOption(Dialog& dialog, const MenuGenerator::Option& option) {
    dialog.AddAnswer(dialog.list(), option.text, option.purpose, option.closeMode, option.action, option.icon)
        .SetEnabled(option.enabled);
}
}

void MenuGenerator::Open(const Caption& infoText, const std::vector<std::optional<Option>>& options) {
    Dialog& dialog = Dialog::New("MenuGenerator");
    if (!infoText.ToString().empty()) dialog.AddText(infoText);
    for (const auto& option : options) option ? AddOption(dialog, *option) : Make::Space(dialog.list(), Look::gap);
    dialog.Open();
}
