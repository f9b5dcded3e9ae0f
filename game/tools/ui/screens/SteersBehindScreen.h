// On a screen behind which the player steers a rocket or moves parts: the left stick, arrows and Return belong to that.
// Its buttons are chosen with the D-pad alone, and pressed with the lower gamepad button.
#pragma once

#include "engine/scene/Component.h"

class SteersBehindScreen : public Component {};
