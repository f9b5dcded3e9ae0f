/*
 * Turns a list of options into a dialog with a column of buttons and opens it. The dialog is
 * filled and its list sized first, and opened last.
 */
#include "game/ui/dialogs/MenuGenerator.h"

#include <algorithm>

#include "game/ui/dialogs/Dialog.h"

namespace {
constexpr float roomAround = 240;  // units that a long list leaves for the text and the edges of the screen

void AddOption(Dialog& dialog, RectTransform& list, const MenuGenerator::Option& option) {
    UIButton& button = dialog.AddAnswer(list, option.text, Make::Plain, option.closeMode, option.action, option.icon);
    if (!option.font.empty()) button.object().GetBelow<TextElement>(true)->font = option.font;
    // Comes last because SetEnabled fades the text and icon that exist at that moment.
    button.SetEnabled(option.enabled);
}
}

void MenuGenerator::Open(const Caption& infoText, const std::vector<std::optional<Option>>& options) {
    Dialog& dialog = Dialog::New("MenuGenerator");
    if (!infoText.ToString().empty()) dialog.AddText(infoText);
    RectTransform& list = Make::List(dialog.sheet());
    // Starts one gap below zero, since n entries have n - 1 gaps between them while the loop adds
    // one for each. Two options come to twice the touch height and one gap.
    float height = -Look::gap;
    for (const auto& option : options) {
        option ? AddOption(dialog, list, *option) : Make::Space(list, Look::gap);
        height += (option ? Look::touch : Look::gap) + Look::gap;
    }
    // The list's parent gets the limited height, not the list: where 1080 units are available, it
    // stops growing at 840.
    const float room = dialog.sheet().parent()->height() - roomAround;
    list.parent()->object().Get<LayoutItem>()->height = std::min(height, room);
    dialog.Open();
}
