// What somebody who can't be steered answers to his keys and buttons.
//
//   NoControlMsg::AddTo({ignition, thrusters});  // when they are pressed in vain
#pragma once

#include <initializer_list>

class UIButton;

class NoControlMsg {
public:
    static void Show();
    static void AddTo(std::initializer_list<UIButton*> buttons);
};
