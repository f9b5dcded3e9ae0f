// For entries of a list that do something while they are pressed, as those that can be dragged out of it:
// the first movement tells whether the player scrolls the list or means the entry. On a slider, its direction does.
#pragma once

#include <functional>

#include "game/tools/ui/screens/IScreenInputElement.h"

class ScrollElement;
class UIButton;

class ScrollAwarePress {
public:
    struct Press {
        std::function<void(const DownData&)> onDown;
        std::function<void(const HoldData&)> onHold;
        std::function<void(const ClickData&)> onUp, onClick;
        bool slidesSideways = false;
    };
    static void Register(UIButton& button, ScrollElement& scroller, Press press);
};
