// The world of solid things: its steps, and questions to it.
// Queries see every collider where its object is now, also right after it was moved, added or switched off.
//
// When the whole world is moved by one vector, move every body and all still ground, in any order,
// before the next step: contacts live on and nothing gets a jolt.
#pragma once

#include <optional>
#include <vector>

#include "engine/math/Double3.h"
#include "engine/scene/Layers.h"

class Collider;

struct RayHit {
    Double3 point, normal;
    double distance = 0;  // along the ray
    Collider* collider = nullptr;
};

class Physics {
public:
    static void Start();  // takes its places in the frame: bodies move in every physics step
    static void Stop();

    // Nearest first, at most so many. A shape that holds the origin is not hit, nor is the back of ground.
    static std::vector<RayHit> RayHits(const Double3& origin, const Double3& direction, double length,
                                       int layers = Layer::forRays, int most = 1000);
    static std::optional<RayHit> FirstRayHit(const Double3& origin, const Double3& direction, double length,
                                             int layers = Layer::forRays);
    // A ball that moves along the ray. What it touches at its start is hit at distance 0, also with length 0.
    static std::vector<RayHit> SphereHits(const Double3& origin, double radius, const Double3& direction, double length,
                                          int layers = Layer::forRays, int most = 1000);
    static bool SphereTouches(const Double3& centre, double radius, int layers = Layer::forRays);

    // Colliders that pass through each other from now on.
    static void IgnoreContact(Collider& a, Collider& b);
};
