// The line of messages above the flight. First form: whoever shows it listens.
#pragma once

#include <initializer_list>
#include <string>

#include "engine/scene/Event.h"

class UIButton;

class MsgDrawer {
public:
    static void ShowMsg(const std::string& text, bool big = false) { onShow(text, big); }
    static inline Event<const std::string&, bool> onShow;

    static void ShowNoControlMsg();
    static void AddNoControlMsg(std::initializer_list<UIButton*> buttons);  // when they are pressed in vain
};
