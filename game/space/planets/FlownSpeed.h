// The speed that a pilot sees and holds: low down that over the ground, high up that past the stars. In between one
// passes evenly into the other, so that no rocket is thrown over where the view ceases to turn with the ground.
#pragma once

#include "game/space/orbits/Location.h"

Location AsFlown(const Location& place);  // in the same frame

constexpr double slowestWithDirection = 1;  // m/s: below, there is no way ahead to show or to choose
