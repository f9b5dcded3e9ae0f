// Connects joysticks and buttons on the screen to what they steer. Touched while they are disabled, they say why.
#pragma once

#include <initializer_list>
#include <utility>
#include <vector>

#include "engine/scene/Ref.h"

class InputAxis;
class Joystick;
class KeyInput;
class UIButton;

// Two buttons that push one way and the other
struct Axis {
    Ref<UIButton> negative, positive;
    void SetEnabled(bool on) const;
};

class ScreenButtons {
public:
    static void BindJoystick(Joystick& forX, Joystick& forY, InputAxis& x, InputAxis& y);
    static void BindAxes(const std::vector<std::pair<Axis, InputAxis*>>& axes);
    static void BindToKeys(const std::vector<std::pair<UIButton*, KeyInput*>>& buttons);

    static void SetEnabled(bool on, std::initializer_list<UIButton*> buttons);
};
