/*
 * Types, clicks and holds keys on a scripted screen and checks what a text field makes of them.
 * What is set on the script reaches the field only when a frame runs, so input is followed by
 * RunFrames or Press. The field is 300 wide and stands in the middle of the 1800 by 900 screen,
 * which the pointer test relies on.
 */
#include "engine/canvas/TextField.h"

#include "tests/engine/canvas/PlayedScreen.h"
#include "tests/engine/input/WindowEvents.h"

namespace {
class TextFieldTest : public PlayedScreen {
protected:
    TextFieldTest() : PlayedScreen(1800, 900) {
        field.object().Get<RectTransform>()->SetSize({300, 90});
        RunFrames(1);
    }
    // Made after the base class has run its first frame and before the constructor's body, which
    // sets the size.
    TextField& field = [this]() -> TextField& {
        SceneObject& object = Canvas::New(scene).object().AddChild("Name");
        object.Add<RectTransform>();
        return object.Add<TextField>();
    }();
};

TEST_F(TextFieldTest, TakesTypingOnlyWhileItIsEdited) {
    std::vector<std::string> ends;
    field.onEndEdit.Add([&](const std::string& text) { ends.push_back(text); });
    script.Type("x");
    RunFrames(1);
    EXPECT_EQ(field.text, "");
    field.BeginEditing();
    EXPECT_TRUE(Input::IsTextEdited());
    script.Type("<b>Moon");
    RunFrames(1);
    EXPECT_EQ(field.text, "<b>Moon");
    // Typed markup is shown letter by letter, not taken for a tag.
    EXPECT_EQ(field.line->PlainText(), "<b>Moon");
    script.SetKey(Key::Return, true);
    RunFrames(1);
    EXPECT_FALSE(field.IsEditing());
    EXPECT_TRUE(Input::IsTextEdited()) << "whoever reads Return later in this frame must not act on it";
    RunFrames(1);
    EXPECT_FALSE(Input::IsTextEdited());
    EXPECT_EQ(ends, std::vector<std::string>{"<b>Moon"});
}

// Else dead keys and input methods would swallow the keys that steer.
TEST_F(TextFieldTest, TheWindowWritesTextOnlyWhileItIsEdited) {
    WindowEvents window({1800, 900});
    EXPECT_FALSE(SDL_IsTextInputActive());
    // Beginning and ending must both reach the window at once, with no frame in between.
    field.BeginEditing();
    EXPECT_TRUE(SDL_IsTextInputActive());
    field.EndEditing();
    EXPECT_FALSE(SDL_IsTextInputActive());
}

TEST_F(TextFieldTest, EscapeBringsTheOldTextBack) {
    field.text = "Earth";
    field.BeginEditing();
    script.Type("Mars");  // all was selected
    RunFrames(1);
    EXPECT_EQ(field.text, "Mars");
    Press(Key::Escape);
    EXPECT_EQ(field.text, "Earth");
}

TEST_F(TextFieldTest, WhatIsCorrectedAtItsEndStaysCorrected) {
    // Runs when the editing ends; the field must not write the typed 900 over this afterwards.
    field.onEndEdit.Add([&](const std::string&) { field.text = "90"; });
    field.BeginEditing();
    script.Type("900");
    RunFrames(1);
    Press(Key::Return);
    EXPECT_EQ(field.text, "90");
}

TEST_F(TextFieldTest, PointerPlacesTheCaretAndEndsTheEditing) {
    field.text = "Moon";
    field.BeginEditing();
    RunFrames(1);
    // The text starts at the field's left edge, and end is where Moon stops. It is not measured
    // again once the s is typed, so the later drag from left to end selects Moon alone, and Bay
    // replaces just that.
    const float left = 900 - 150, end = left + field.line->PreferredWidth();
    script.MoveMouse({end, 450});
    Press(Key::MouseLeft);
    script.Type("s");
    RunFrames(1);
    EXPECT_EQ(field.text, "Moons");
    script.MoveMouse({left, 450});
    script.SetKey(Key::MouseLeft, true);
    RunFrames(1);
    script.MoveMouse({end, 450});
    RunFrames(1);
    script.SetKey(Key::MouseLeft, false);
    RunFrames(1);
    script.Type("Bay");
    RunFrames(1);
    EXPECT_EQ(field.text, "Bays");
    // 10 to the left of the field, so this press lands outside it.
    script.MoveMouse({left - 10, 450});
    Press(Key::MouseLeft);
    EXPECT_FALSE(field.IsEditing());
}

TEST_F(TextFieldTest, HeldKeysRepeat) {
    field.text = "0123456789";
    field.BeginEditing();
    Press(Key::End);
    script.SetKey(Key::Backspace, true);
    // Six frames of 0.05 delete one character, and six more have to delete at least two, so
    // repeating sets in only after a delay.
    RunFrames(6, 0.05);
    EXPECT_EQ(field.text, "012345678");
    RunFrames(6, 0.05);
    EXPECT_LT(field.text.size(), 8u);
}

TEST_F(TextFieldTest, KeepsTheCaretInView) {
    field.BeginEditing();
    script.Type("A name that is much too long for its field");
    RunFrames(2);
    const Rect frame = field.object().Get<RectTransform>()->WorldRect();
    const auto* caret = field.line->object().FindChild("Caret")->Get<RectTransform>();
    EXPECT_TRUE(frame.Contains(caret->WorldRect().centre()));
    Press(Key::Home);
    EXPECT_TRUE(frame.Contains(caret->WorldRect().centre()));
    // With the caret at the start, the line must have slid back to where it began.
    EXPECT_EQ(field.line->rect().anchoredPosition().x, 0);
}
}
