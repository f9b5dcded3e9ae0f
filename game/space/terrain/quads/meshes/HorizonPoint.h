// Stands for a piece of a planet's surface: while the planet hides this point, it hides all of it.
#pragma once

#include <vector>

#include "engine/math/Double3.h"

// Lies over `middle`. Corners count from the origin; what lies behind a ball of the hidden radius can't be seen.
Double3 HorizonPoint(const Double3& middle, const Double3& origin, const std::vector<Vector3>& corners,
                     double hiddenRadius);
