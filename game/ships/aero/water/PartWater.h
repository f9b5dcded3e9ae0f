// What water does to one part, or to one astronaut: it carries and it brakes.
#pragma once

#include <vector>

#include "game/ships/aero/water/WaterCollider.h"

class RigidBody;

class PartWater {
public:
    void CreateColliders(const std::vector<ColliderMesh>& solids);
    float totalVolume = 0;  // m³
    bool inWater = false;   // since it last came in; its rocket resets it when it leaves the water

    // Tonnes, and the density of the part against water's. Returns how much of it lies in the water, in m³.
    float ApplyForces(const WaterSurface& surface, RigidBody& body, float mass, float density,
                      const Double3& gravity) const;

private:
    std::vector<WaterCollider> waterColliders;
};
