// A text field with its button, and the proposal that stands in it while it is empty.
#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class TextElement;
class TextField;
class UIButton;

class TextInputElement : public Component {
public:
    static const FieldList& Fields();
    Ref<TextField> inputField;
    Ref<UIButton> selectInputFieldButton;
    Ref<TextElement> backText;
    Ref<SceneObject> editingMark;   // shown while it is edited
    std::string backText_Optional;  // the proposal
    bool useBackAsDefault = false;  // it counts if nothing else is entered
    bool selectNextFrame = false;

    std::string GetText() const;
    void Select();
    void SubmitBy(UIButton& button);  // Return presses it
    void CancelBy(UIButton& button);  // Escape presses it, not only leaves the field

    // For keyboards that cover the screen; no desktop has any.
    Event<> onHandheldKeyboardOpen, onHandheldKeyboardClose;

    void OnStart() override;
    void OnFrame() override;
};
