// The line of messages above the flight. First form: whoever shows it listens.
#pragma once

#include <string>

#include "engine/scene/Event.h"

class MsgDrawer {
public:
    static void ShowMsg(const std::string& text, bool big = false) { onShow(text, big); }
    static inline Event<const std::string&, bool> onShow;
};
