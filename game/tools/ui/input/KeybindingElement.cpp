/*
 * Lets a row listen for input and writes what it hears into a binding. Open starts the capture and
 * shows a menu that captures the keys. OnFrame then looks for a cancel, a pushed axis and a
 * pressed key, in that order; Take stores the find, and EndCapture restores the text and closes
 * the menu. The binding is reached through bindingGetter alone, so Initialize must come before
 * anything else.
 */
#include "game/tools/ui/input/KeybindingElement.h"

#include <cmath>
#include <optional>

#include "engine/canvas/TextElement.h"
#include "engine/frame/Clock.h"
#include "engine/input/Input.h"
#include "game/tools/ui/input/KeyBinding.h"
#include "game/tools/ui/input/KeyGlyphs.h"
#include "game/tools/ui/screens/MenuScreen.h"
#include "game/tools/ui/widgets/UIButton.h"

DEFINE_FIELDS(KeybindingElement, button, text)
COMPONENT(KeybindingElement)

namespace {
// The direction in which a stick, pad or trigger is pushed
std::optional<KeyBinding> PushedAxis() {
    const struct {
        const char *axis, *negative, *positive;
    } axes[] = {{"Horizontal", "Stick-L-Left", "Stick-L-Right"},  {"Vertical", "Stick-L-Down", "Stick-L-Up"},
                {"Horizontal2", "Stick-R-Left", "Stick-R-Right"}, {"Vertical2", "Stick-R-Down", "Stick-R-Up"},
                {"Horizontal D-Pad", "DPad-Left", "DPad-Right"},  {"Vertical D-Pad", "DPad-Down", "DPad-Up"},
                {"Roll", "Trigger-Left", "Trigger-Right"}};
    for (const auto& [axis, negative, positive] : axes) {
        const float value = Input::Axis(axis);
        // The same threshold as in KeyBinding::IsHeld, so what is accepted here is also far enough
        // to work in the game. When several are pushed, the first in the table wins.
        if (std::abs(value) > 0.5f) return KeyBinding(value > 0, axis, value > 0 ? positive : negative);
    }
    return {};
}

// Control alone counts when it is let go: until then another key may follow.
std::optional<KeyBinding> PressedKey() {
    for (int key = 1; key < Key::Count; ++key) {
        // Escape and the left mouse button end the capture in OnFrame, so they can't become
        // bindings.
        const bool canBind = key != Key::Escape && key != Key::MouseLeft && key != Key::MouseRight;
        if (!canBind || key == Key::LeftControl || !Input::WentDown(key)) continue;
        // Ctrl + D arrives here as D going down while Control is held.
        return Input::IsHeld(Key::LeftControl) ? KeyBinding::WithCtrl(key) : KeyBinding::FromKey(key);
    }
    if (Input::WentUp(Key::LeftControl)) return KeyBinding::FromKey(Key::LeftControl);
    return {};
}
}

void KeybindingElement::Initialize(SceneObject& shown, std::function<KeyBinding&()> binding) {
    holder = shown;
    bindingGetter = std::move(binding);
    button->onClick.Add(this, &KeybindingElement::Open);
    UpdateText();
}

void KeybindingElement::UpdateText() { text->text = KeyGlyphs::TextOf(bindingGetter()); }

void KeybindingElement::Open() {
    // The menu is made at the first click and used again by later ones.
    if (!menu)
        menu = object().Add<MenuScreen>([&](MenuScreen& screen) {
            screen.holder = holder;
            screen.capturesKeys = true;
        });
    openedFrame = Clock::frame;
    isCapturing = true;
    menu->Open();
}

void KeybindingElement::OnFrame() {
    if (!isCapturing) return;
    const bool isLit = std::fmod(Clock::unscaledTime, 1) >= 0.5;
    // Blinks: empty in the first half of each second, one dash in the second half.
    text->text = std::string(isLit, '-');
    if (Clock::frame == openedFrame) return;  // the press that opened it
    const bool taps = Input::WentDown(Key::MouseLeft) || !Input::touches().empty();
    if (taps || Input::WentDown(Key::Escape)) return EndCapture();
    if (const auto axis = PushedAxis()) Take(*axis);
    else if (const auto key = PressedKey()) Take(*key);
}

void KeybindingElement::Take(const KeyBinding& binding) {
    // Writes through the reference into the settings' own binding, before EndCapture reads it
    // again for the text.
    bindingGetter() = binding;
    EndCapture();
}

void KeybindingElement::EndCapture() {
    isCapturing = false;
    UpdateText();
    menu->Close();
}
