// Solid ground under whatever is near it. First form: a level plate at the sea's height, or on its bed, under rockets that
// are low; around the launch site its own land lies above them.
#pragma once

#include "engine/math/Double3.h"

class Planet;
class Component;

struct TerrainColliderManager {
    // Places on the planet, in the frame of the view: every physics step, with what surrounds the rocket.
    static void UpdateCollider(const Component& under, const Double3& from, const Double3& to);
    static void UpdatePlanet(Planet& planet);  // the view is now on this one
    static void Position();                    // the view has moved
};
