// Connects joysticks, buttons and keys to what they steer. Touched while they are disabled, they say why.
#pragma once

#include <array>
#include <initializer_list>
#include <utility>
#include <vector>

#include "engine/scene/Ref.h"

class InputAxis;
class Joystick;
class KeyBinding;
class KeyInput;
class UIButton;

// Two buttons on the screen that push one way and the other
struct Axis {
    Ref<UIButton> negative, positive;
    void SetEnabled(bool on) const;
};

class InputSources {
public:
    static void BindJoystick(Joystick& forX, Joystick& forY, InputAxis& x, InputAxis& y);
    static void BindButtonAxes(const std::vector<std::pair<Axis, InputAxis*>>& axes);
    static void BindButtonsToKeys(const std::vector<std::pair<UIButton*, KeyInput*>>& buttons);

    // Bindings are read through the pointer, so changed settings count at once. Of an axis' two keys the first is -.
    static void BindKeysToAxes(const std::vector<std::pair<const std::array<KeyBinding, 2>*, InputAxis*>>& axes);
    static void BindKeysToButtons(const std::vector<std::pair<const KeyBinding*, KeyInput*>>& keys);

    static void SetButtonsEnabled(bool on, std::initializer_list<UIButton*> buttons);
};
