// Takes the player from one craft to the next, within 2 km.
#pragma once

class PlayerSwitching {
public:
    static void ToNext();
    static void ToPrevious();
};
