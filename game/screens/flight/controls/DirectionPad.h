// The steering that lies in the lower right corner of a phone: a large stick, or keys three by three in its place.
#pragma once

#include "game/screens/flight/HudPlaces.h"

class Joystick;

namespace DirectionPad {
Joystick& AddStick(RectTransform& area, const HudPlace& place);
RectTransform& AddTo(RectTransform& area);
UIButton& AddKey(RectTransform& pad, const char* icon, Vector2 cell);  // from the upper left one
}
