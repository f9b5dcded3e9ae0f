// Distances to single colliders.
#pragma once

#include "engine/physics/solver/ColliderState.h"

Bounds BoxAround(const ColliderState& collider);
Double3 ClosestPointOn(const ColliderState& collider, const Double3& point);  // the point itself when inside
