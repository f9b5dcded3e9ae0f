/*
 * Answers whether a binding is held, went down or went up, from the raw input and one shared
 * check, FitsControl. That check looks into two key sets which Use fills anew, one for the
 * building bay and one for elsewhere; while they are empty, no plain key gives way to Control.
 */
#include "game/tools/ui/input/KeyBinding.h"

#include <set>

#include "engine/input/Input.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/ui/input/KeyGlyphs.h"

namespace {
std::set<int> keysWithControl[2];  // elsewhere, in the bay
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

void KeyBinding::Use(const std::vector<KeyBinding>& inBay, const std::vector<KeyBinding>& elsewhere) {
    for (const bool bay : {false, true}) {
        keysWithControl[bay].clear();
        for (const KeyBinding& binding : bay ? inBay : elsewhere)
            if (binding.ctrl) keysWithControl[bay].insert(binding.key);
    }
}

bool KeyBinding::FitsControl() const {
    if (Input::IsTextEdited()) return false;
    // Control bound by itself has to pass before the tests below, which would refuse it while it
    // is held down as a modifier of its own.
    if (key == Key::LeftControl) return true;
    if (!Input::IsHeld(Key::LeftControl)) return !ctrl;
    // Where D and Ctrl + D are both bound, plain D is refused while Control is held; where only D
    // is bound, it still works.
    return ctrl || !keysWithControl[SceneState::IsBuildScene()].contains(key);
}

bool KeyBinding::IsHeld() const {
    if (!isAxis || !axisName) return Input::IsHeld(key) && FitsControl();
    const float value = Input::Axis(*axisName);
    return (axisPositive ? value > 0.5f : value < -0.5f) && FitsControl();
}
bool KeyBinding::IsDown() const { return !isAxis && Input::WentDown(key) && FitsControl(); }
bool KeyBinding::IsUp() const { return !isAxis && Input::WentUp(key) && FitsControl(); }
