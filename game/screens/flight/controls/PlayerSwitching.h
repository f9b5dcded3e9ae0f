// Takes the player over to another craft.
#pragma once

class Player;

class PlayerSwitching {
public:
    // To the next one within 2 km that can be flown or walks
    static void ToNext();
    static void ToPrevious();
    static void ToNearby(Player& next);  // the view glides over
    static void ToFar(Player& next);     // the view begins anew there
};
