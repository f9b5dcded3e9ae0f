// What the panels of the flight HUD leave free of the map. Pixels from the lower left. Whatever shows counts, also the
// ball; FreePlace, for any canvas, knows panels of glass alone.
#pragma once

#include <vector>

#include "engine/math/Rect.h"

struct FreeArea {
    enum Whose { OfFlight, All };  // the map's own ones stand beside what they are about, and move with it
    static std::vector<Rect> Panels(Whose whose);
    static bool IsFree(const Rect& area);      // of those of the flight
    static float FootBelow(const Rect& area);  // the top of those that stand at the foot of the screen there
    static Vector2 Middle();  // between the panels at the head and at the foot; fractions of the screen
};
