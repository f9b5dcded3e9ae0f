// How close a ray passes to colliders, so that thin parts can be touched although the finger misses them a little.
#pragma once

#include <vector>

#include "engine/math/Ray.h"

class Collider;
struct RayHit;

class ColliderRaycaster {
public:
    struct Hit {
        Collider* collider = nullptr;
        Double3 point;        // on the collider
        Double3 rayPoint;     // on the ray, where it is nearest
        Double3 normal;       // of the surface, or from the collider towards the ray
        double distance = 0;  // between both points; of a hit by a physics ray: from its start

        static Hit FromPhysicsHit(const RayHit& hit);
    };
    // One hit for each convex collider that the ray passes by, in the order of passing. What it runs into gives none:
    // ask Physics for that.
    static std::vector<Hit> Raycast(const Ray& ray, const std::vector<Collider*>& colliders);
};
