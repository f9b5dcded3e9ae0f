// What a body is told when its colliders touch something.
#pragma once

#include <functional>
#include <vector>

#include "engine/math/Double3.h"
#include "engine/scene/Ref.h"

class Collider;

struct ContactPoint {
    Double3 position;
    Double3 normal;   // towards the own collider
    Double3 impulse;  // what the own collider got in this step: its force times 0.02 s
};

// One pair of colliders, seen from one of them.
struct Contact {
    Ref<Collider> own, other;          // none if it was destroyed: then this is the end of the contact
    Double3 relativeVelocity;          // the other's minus the own, at the first point, before the impact changed them
    std::vector<ContactPoint> points;  // none at the end of a contact
};

// Points about to be solved between a collider that has a filter and another one.
// The filter may drop some: a dropped point carries nothing and is not reported.
struct ContactCandidates {
    struct Point {
        Double3 position;
        Double3 normal;  // towards the own collider
        bool dropped = false;
    };
    Collider& own;
    Collider& other;
    std::vector<Point> points;
};
using ContactFilter = std::function<void(ContactCandidates&)>;
