/*
 * Edits one line of text with keys and pointer and shows it with a caret and a selection. OnFrame
 * hands the text to the editor, applies the input and takes the result back; OnLateFrame then
 * shows it. The static reference edited sees to it that beginning in one field ends the editing in
 * another. Caret and selection are children of the text, so they slide along with it.
 */
#include "engine/canvas/TextField.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/ImageElement.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/RectTransform.h"
#include "engine/frame/Clock.h"
#include "engine/input/Input.h"
#include "engine/input/WindowInput.h"

DEFINE_FIELDS(TextField, text, characterLimit, decimal, caretColour, selectionColour, line, caret, selection)
COMPONENT(TextField)

namespace {
Ref<TextField> edited;  // one at a time

ImageElement& AddBar(SceneObject& parent, const char* name) {
    SceneObject& bar = parent.AddChild(name);
    RectTransform& rect = bar.Add<RectTransform>();
    // Anchor and pivot lie at the left middle, so the anchored x is the distance from the text's
    // left edge and the width grows to the right.
    rect.SetAnchors({0, 0.5f}, {0, 0.5f});
    rect.SetPivot({0, 0.5f});
    bar.SetActive(false);
    return bar.Add<ImageElement>();
}
}

void TextField::OnCreated() {
    // With a line already set, the children are not made a second time.
    if (line) return;
    object().Add<Mask>();
    SceneObject& child = object().AddChild("Text");
    child.Add<RectTransform>().Fill();
    line = child.Add<TextElement>();
    // What the player types is shown as written, even if it looks like a tag.
    line->hasTags = false;
    selection = AddBar(child, "Selection");
    caret = AddBar(child, "Caret");
}

void TextField::BeginEditing() {
    if (editing || !IsRunning()) return;
    // Has to come first: ending the other field clears edited and switches text input off, which
    // would undo the steps below.
    if (edited) edited->EndEditing();
    edited = this;
    editing = true;
    Input::SetTextEdited(true);
    WindowInput::BeginTyping();
    before = editor.text = text;
    editor.SelectAll();
    lastChange = Clock::unscaledTime;
}

void TextField::EndEditing() {
    if (!editing) return;
    // Cleared before onEndEdit is called, so a handler that disables the field does not end the
    // editing twice, and one may begin anew.
    editing = isDragging = false;
    edited = nullptr;
    Input::SetTextEdited(false);
    WindowInput::EndTyping();
    ShowCaret();
    onEndEdit(text);
}

void TextField::OnFrame() {
    if (!editing) return;
    editor.text = text;  // code may have set another
    editor.limit = characterLimit;
    editor.decimal = decimal;
    editor.MoveTo(editor.caret(), true);
    ReadKeys();
    // ReadKeys may just have ended the editing.
    if (editing) ReadPointer();
}

void TextField::ReadKeys() {
    const bool control = Input::IsHeld(Key::LeftControl) || Input::IsHeld(Key::RightControl);
    const bool shift = Input::IsHeld(Key::LeftShift) || Input::IsHeld(Key::RightShift);
    const std::string textBefore = editor.text;
    const int caretBefore = editor.caret();

    if (!control) editor.Type(Input::typed());
    if (Repeats(Key::Backspace)) editor.Delete(false);
    if (Repeats(Key::Delete)) editor.Delete(true);
    if (Repeats(Key::Left)) editor.Step(false, shift);
    if (Repeats(Key::Right)) editor.Step(true, shift);
    // There is a single line, so Up and Down go to its start and end.
    if (Input::WentDown(Key::Home) || Input::WentDown(Key::Up)) editor.MoveTo(0, shift);
    if (Input::WentDown(Key::End) || Input::WentDown(Key::Down)) editor.MoveTo(int(editor.text.size()), shift);
    if (control && Input::WentDown(Key::A)) editor.SelectAll();
    if (control && Input::WentDown(Key::V)) editor.Type(WindowInput::Clipboard());
    // With nothing selected, copying leaves the clipboard as it was. Cutting copies first and
    // deletes afterwards.
    if (control && !editor.Selected().empty()) {
        if (Input::WentDown(Key::C) || Input::WentDown(Key::X)) WindowInput::SetClipboard(editor.Selected());
        if (Input::WentDown(Key::X)) editor.Delete(true);
    }

    if (editor.text != textBefore || editor.caret() != caretBefore) lastChange = Clock::unscaledTime;
    const auto isPushed = [](const char* axis) { return std::abs(Input::Axis(axis)) > 0.5f; };  // on to other choices
    const bool isDone = Input::WentDown(Key::Return) || Input::WentDown(Key::KeypadEnter) ||
                        Input::WentDown(Key::Gamepad0) || isPushed("Vertical") || isPushed("Vertical D-Pad");
    const bool isGivenUp = Input::WentDown(Key::Escape) || Input::WentDown(Key::Gamepad0 + 1);
    if (isGivenUp) editor.text = before;
    // Stored before EndEditing, which passes text to onEndEdit; after Escape that is the text from
    // before the editing.
    text = editor.text;
    if (isDone || isGivenUp) EndEditing();
}

// A key that stays down works again and again after a moment.
bool TextField::Repeats(int key) {
    constexpr double patience = 0.4, pause = 0.04;
    if (Input::WentDown(key)) {
        // A key pressed at 10.0 works at once, again from 10.4 and then every 0.04 seconds, at
        // most once a frame. The time is shared by the keys, so pressing one also puts off the
        // repeats of another that is held.
        nextRepeat = Clock::unscaledTime + patience;
        return true;
    }
    if (!Input::IsHeld(key) || Clock::unscaledTime < nextRepeat) return false;
    nextRepeat = Clock::unscaledTime + pause;
    return true;
}

// A press beside the field ends the editing.
void TextField::ReadPointer() {
    const auto& touches = Input::touches();
    const Vector2 place = touches.empty() ? Input::mousePosition() : touches[0].position;
    const bool isDown = touches.empty() ? Input::IsHeld(Key::MouseLeft) : touches[0].phase <= TouchPhase::Stationary;
    const bool wentDown = touches.empty() ? Input::WentDown(Key::MouseLeft) : touches[0].phase == TouchPhase::Began;
    if (wentDown && !object().Get<RectTransform>()->Contains(place)) return EndEditing();
    // Dragging lasts until the release, so a selection begun in the field can go on outside it.
    if (!isDown) isDragging = false;
    if (!wentDown && !isDragging) return;
    // ToLocal counts from the pivot, the block from its left edge. With a width of 200 and the
    // pivot in the middle, -30 becomes -30 + 100 = 70.
    const float x = line->rect().ToLocal(place).x - line->rect().rect().x;
    // ReadKeys may have changed the text in this frame; the block must be of the new one before a
    // place in it is looked up.
    ShowText();
    editor.MoveTo(line->Block().ByteAt(x), !wentDown);
    lastChange = Clock::unscaledTime;
    isDragging = true;
}

void TextField::OnLateFrame() {
    // Also while nobody edits, so that a text set by code appears.
    ShowText();
    ShowCaret();
    if (editing) WindowInput::ShowField(object().Get<RectTransform>()->WorldRect());
}

void TextField::ShowText() { line->text = text; }

void TextField::ShowCaret() {
    constexpr double blink = 0.5;
    // Lit for half a second and dark for the next, counted from the last change: the caret is lit
    // right after each key that does something.
    const bool isLit = std::fmod(Clock::unscaledTime - lastChange, 2 * blink) < blink;
    const bool selects = editor.selectionStart() != editor.selectionEnd();
    caret->object().SetActive(editing && isLit);
    selection->object().SetActive(editing && selects);
    const TextBlock& block = line->Block();
    const float height = line->size * 1.15f, at = block.PlaceOf(editor.caret());

    // The text slides so that the caret stays in view.
    const float width = object().Get<RectTransform>()->width(), room = 8;
    // Starts from the present slide and moves no further than the caret needs. With a width of
    // 200, a caret at 250 and no slide yet, the lowest slide is 250 + 8 - 200 = 58.
    const float slid = -line->rect().anchoredPosition().x;
    // Keeps the text from sliding past its end, for instance after deleting; a text that fits does
    // not slide at all. Without editing it returns to its start.
    const float furthest = std::max(block.naturalWidth() + room - width, 0.0f);
    const float slide = editing ? std::clamp(std::clamp(slid, at + room - width, at), 0.0f, furthest) : 0;
    line->rect().SetAnchoredPosition({-slide, 0});

    caret->colour = caretColour;
    caret->rect().SetSize({3, height});
    caret->rect().SetAnchoredPosition({at, 0});
    selection->colour = selectionColour;
    const float from = block.PlaceOf(editor.selectionStart()), to = block.PlaceOf(editor.selectionEnd());
    selection->rect().SetSize({to - from, height});
    selection->rect().SetAnchoredPosition({from, 0});
}
