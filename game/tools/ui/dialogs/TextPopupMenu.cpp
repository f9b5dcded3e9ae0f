/*
 * Shows a text in a Dialog with one button, which closes it and then calls onClosed, if there is
 * one. The text is set left instead of centred.
 */
#include "game/tools/ui/dialogs/TextPopupMenu.h"

#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/dialogs/Dialog.h"

void TextPopupMenu::ShowText(const Caption& text, const std::optional<Caption>& buttonText,
                             std::function<void()> onClosed) {
    Dialog& dialog = Dialog::New("TextPopupMenu");
    dialog.AddText(text, Look::body).align = TextElement::Align::Left;
    dialog.AddAnswer(dialog.sheet(), buttonText.value_or(Loc::Close), Make::Plain, CloseMode::Current,
                     std::move(onClosed));
    dialog.Open();
}
