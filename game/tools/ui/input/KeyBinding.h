// A key, mouse or gamepad button, or one direction of a gamepad axis, that does something in the game.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/fields/Fields.h"
#include "engine/input/Keys.h"

class KeyBinding {
public:
    KeyBinding() = default;
    KeyBinding(bool positive, std::string axisName, const std::string& glyph);  // "Trigger-Left"
    static KeyBinding FromKey(int key);
    static KeyBinding WithCtrl(int key);  // left Control is held with it

    // Axes can only be held. While a text is edited, nothing is.
    bool IsHeld() const;
    bool IsDown() const;
    bool IsUp() const;

    bool ctrl = false;
    int key = Key::None;
    bool isAxis = false, axisPositive = false;
    std::optional<std::string> axisName;         // see Input::Axis
    std::optional<std::string> axisDisplayName;  // a glyph, as menus show it
    FIELDS(KeyBinding, ctrl, key, isAxis, axisPositive, axisName, axisDisplayName)

    // Keys that do something else with Control: only these wait for Control to be let go, and only where both work.
    // Whoever changes bindings tells all that hold now, those of the building bay and those of everywhere else.
    static void Use(const std::vector<KeyBinding>& inBay, const std::vector<KeyBinding>& elsewhere);

private:
    bool FitsControl() const;
};
