// Lets the player edit one line of text. It reads the pointer by itself, but only while it is edited.
#pragma once

#include "engine/canvas/TextElement.h"
#include "engine/scene/Event.h"
#include "engine/text/LineEditor.h"

class ImageElement;

class TextField : public Component {
public:
    static const FieldList& Fields();
    std::string text;
    int characterLimit = 0;  // 0: none
    bool decimal = false;    // takes only what can stand in a number
    Colour caretColour, selectionColour{1, 1, 1, 0.25f};

    // Shows the text, as wide as the field. Made with the field; font, size and colour are set there.
    Ref<TextElement> line;

    void BeginEditing();  // with everything selected
    void EndEditing();
    bool IsEditing() const { return editing; }
    Event<const std::string&> onEndEdit;

    void OnCreated() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisabled() override { EndEditing(); }

private:
    void ReadKeys();
    void ReadPointer();
    void ShowText();
    void ShowCaret();
    bool Repeats(int key);

    LineEditor editor;
    bool editing = false, isDragging = false;
    std::string before;                     // what Escape brings back
    double lastChange = 0, nextRepeat = 0;  // unscaled seconds
    Ref<ImageElement> caret, selection;
};
