// Solid ground under whatever is near it. First form: the flight scene's plain and sphere carry everything.
#pragma once

#include "engine/math/Double3.h"

class Planet;
class Component;

struct TerrainColliderManager {
    static void UpdateCollider(const Component& /*under*/, const Double3& /*from*/, const Double3& /*to*/) {}
    static void UpdatePlanet(Planet&) {}  // the view is now on this one
    static void Position() {}
};
