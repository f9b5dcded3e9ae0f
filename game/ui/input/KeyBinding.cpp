/*
 * Checks a binding, either a key or one direction of a gamepad axis, against the current input.
 * Use must be given the bindings in force, as it fills the shared set by which FitsControl tells a
 * key alone from the same key with Ctrl.
 */
#include "game/ui/input/KeyBinding.h"

#include <set>

#include "engine/input/Input.h"
#include "game/ui/input/KeyGlyphs.h"

namespace {
std::set<int> keysWithControl;
}

KeyBinding::KeyBinding(bool positive, std::string axisName, const std::string& glyph)
    : isAxis(true), axisPositive(positive), axisName(std::move(axisName)), axisDisplayName(KeyGlyphs::Gamepad(glyph)) {}

KeyBinding KeyBinding::FromKey(int key) {
    KeyBinding binding;
    binding.key = key;
    return binding;
}

KeyBinding KeyBinding::WithCtrl(int key) {
    KeyBinding binding = FromKey(key);
    binding.ctrl = true;
    return binding;
}

void KeyBinding::Use(const std::vector<KeyBinding>& all) {
    keysWithControl.clear();
    for (const KeyBinding& binding : all)
        if (binding.ctrl) keysWithControl.insert(binding.key);
}

// With Ctrl+S and S both bound, holding Ctrl leaves S to the first. A plain key without such a
// rival still works while Ctrl is held, and nothing fits during text editing.
bool KeyBinding::FitsControl() const {
    if (Input::IsTextEdited()) return false;
    if (key == Key::LeftControl) return true;
    return Input::IsHeld(Key::LeftControl) ? ctrl || !keysWithControl.contains(key) : !ctrl;
}

bool KeyBinding::IsHeld() const {
    if (!isAxis || !axisName) return Input::IsHeld(key) && FitsControl();
    const float value = Input::Axis(*axisName);
    // An axis counts as held beyond half its way: 0.6 holds the positive direction, 0.5 neither.
    return (axisPositive ? value > 0.5f : value < -0.5f) && FitsControl();
}
bool KeyBinding::IsDown() const { return !isAxis && Input::WentDown(key) && FitsControl(); }
bool KeyBinding::IsUp() const { return !isAxis && Input::WentUp(key) && FitsControl(); }
