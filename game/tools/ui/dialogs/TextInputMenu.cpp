/*
 * Builds a Dialog with a title, a text field and two answers, and ties the field to both: it
 * submits by the confirming button and cancels by the other. Confirming closes the dialog, then
 * hands the field's text to onConfirm.
 */
#include "game/tools/ui/dialogs/TextInputMenu.h"

#include "engine/canvas/TextField.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/dialogs/Dialog.h"
#include "game/tools/ui/widgets/TextInputElement.h"

void TextInputMenu::Open(const Request& request) {
    Dialog& dialog = Dialog::New("TextInputMenu");
    Make::Title(dialog.sheet(), request.title);
    TextInputElement& input = Make::Field(dialog.sheet());
    // A limit of 0 or less becomes 50.
    input.inputField->characterLimit = request.characterLimit < 1 ? 50 : request.characterLimit;
    input.inputField->text = request.text;
    input.backText_Optional = request.backText;
    input.useBackAsDefault = request.useBackAsDefault;
    input.selectNextFrame = true;

    Make::Space(dialog.sheet(), Look::gap);
    RectTransform& answers = Make::Answers(dialog.sheet());
    UIButton& cancel =
        dialog.AddAnswer(answers, request.cancelText.value_or(Loc::Cancel), Make::Plain, request.cancelCloseMode, {});
    // The dialog is gone when this is called, but only at the end of the frame.
    const auto confirm = [&input, action = request.onConfirm] {
        // Editing ends before the text is read on the next line.
        input.inputField->EndEditing();
        action(input.GetText());
    };
    UIButton& accept = dialog.AddAnswer(answers, request.confirmText, Make::Main, request.confirmCloseMode, confirm);
    input.SubmitBy(accept);
    input.CancelBy(cancel);
    // Cancel was added first and so was selected; this moves the selection to the confirming
    // button.
    dialog.object().Get<MenuScreen>()->SelectButton(accept.object());
    for (UIButton* button : {&cancel, &accept}) {
        // Both answers are off while a handheld's keyboard is open.
        input.onHandheldKeyboardOpen.Add(button, [button] { button->SetEnabled(false); });
        input.onHandheldKeyboardClose.Add(button, [button] { button->SetEnabled(true); });
    }
    dialog.Open();
}
