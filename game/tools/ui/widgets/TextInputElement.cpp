/*
 * Joins a text field, the button that opens it and a proposal text. OnFrame sets the proposal anew
 * from the field every frame, while SubmitBy and CancelBy let the key that ends the editing press
 * another button.
 */
#include "game/tools/ui/widgets/TextInputElement.h"

#include "engine/canvas/TextElement.h"
#include "engine/canvas/TextField.h"
#include "engine/input/Input.h"
#include "game/tools/ui/Look.h"
#include "game/tools/ui/widgets/UIButton.h"

DEFINE_FIELDS(TextInputElement, inputField, selectInputFieldButton, backText, editingMark, backText_Optional,
              useBackAsDefault)
COMPONENT(TextInputElement)

std::string TextInputElement::GetText() const {
    const std::string& text = inputField->text;
    // Spaces and tabs alone count as nothing entered; other text is returned untrimmed.
    const bool isBlank = text.find_first_not_of(" \t") == std::string::npos;
    return isBlank && useBackAsDefault ? backText_Optional : text;
}

void TextInputElement::Select() { inputField->BeginEditing(); }

void TextInputElement::SubmitBy(UIButton& button) {
    // Editing can end in other ways too, so the key is asked for. OnSubmit goes through the
    // button's Click, so a disabled one tells onClickDisabled instead.
    inputField->onEndEdit.Add(&button, [&button](const std::string&) {
        if (Input::WentDown(Key::Return) || Input::WentDown(Key::KeypadEnter) || Input::WentDown(Key::Gamepad0))
            button.OnSubmit();
    });
}

void TextInputElement::CancelBy(UIButton& button) {
    inputField->onEndEdit.Add(&button, [&button](const std::string&) {
        if (Input::WentDown(Key::Escape) || Input::WentDown(Key::Gamepad0 + 1)) button.OnSubmit();
    });
}

void TextInputElement::OnStart() {
    TextElement& line = *inputField->line;
    line.font = Look::textFont;
    line.size = Look::name;
    line.colour = Look::paper;
    selectInputFieldButton->onClick.Add(this, &TextInputElement::Select);
}

void TextInputElement::OnFrame() {
    if (std::exchange(selectNextFrame, false)) Select();
    backText->text = inputField->text.empty() ? backText_Optional : "";
    if (editingMark) editingMark->SetActive(inputField->IsEditing());
}
