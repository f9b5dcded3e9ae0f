/*
 * Turns a Question into a Dialog: the text first, then both answers in one place. The cancelling
 * answer is added before the confirming one, so it is the one selected at first.
 */
#include "game/tools/ui/dialogs/ConfirmMenu.h"

#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/dialogs/Dialog.h"

void ConfirmMenu::Open(const Question& question) {
    Dialog& dialog = Dialog::New("ConfirmMenu");
    dialog.AddText(question.text);
    RectTransform& answers = Make::Answers(dialog.sheet());
    dialog.AddAnswer(answers, question.cancelText.value_or(Loc::Cancel), Make::Plain, question.cancelCloseMode,
                     question.cancelAction);
    dialog.AddAnswer(answers, question.confirmText, question.purpose, question.confirmCloseMode,
                     question.confirmAction);
    dialog.Open();
}
