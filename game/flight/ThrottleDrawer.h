// Throttle and RCS switch of the player. First form: it takes the call.
#pragma once

class ThrottleDrawer {
public:
    static void ToggleRCS() {}
};
