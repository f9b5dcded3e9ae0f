// Hills between a camera and what it looks at.
#pragma once

#include "engine/math/Double3.h"

// How many degrees higher the eye must stand to see the focus over the ground. Whoever looks up from below the horizon
// keeps doing so. Both in the scene.
double DegreesOverHills(const Double3& focus, const Double3& eye);
