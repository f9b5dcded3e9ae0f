// Around everything by which parts can stand on the ground, in the scene.
#pragma once

#include <vector>

#include "engine/math/Bounds.h"

class Part;

Bounds StandingBox(const std::vector<Part*>& parts);
