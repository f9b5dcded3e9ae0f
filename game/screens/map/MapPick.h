// Chooses what a tap on the map meant. Everything is tried; each thing has a ball around it that grows with its
// distance. Bodies that much else circles come first, then what lies closest to the finger.
// A planet that fills the view hides what is behind its surface.
#pragma once

#include <limits>
#include <optional>

#include "engine/math/Ray.h"

class ISelectable;

class MapPick {
public:
    explicit MapPick(const Ray& ray) : ray(ray) {}

    struct Candidate {
        ISelectable* target = nullptr;
        int depth = 0;  // how many bodies up to the star; more for what should stand back
        Double3 centre;
        double radius = 0;  // 0: as much as a finger covers there
        bool isBlocking = false;
    };
    bool Check(const Candidate& one);  // true when it is the best so far
    ISelectable* best() const { return found; }

    static constexpr double tolerance = 0.06;  // what a finger covers at distance 1

    // How far along the ray it enters the ball; none when it misses it, or has it behind.
    static std::optional<double> HitSphere(const Ray& ray, const Double3& centre, double radius);

private:
    const Ray ray;
    ISelectable* found = nullptr;
    int bestDepth = std::numeric_limits<int>::max();
    double bestAngle = std::numeric_limits<double>::max();        // from the ray
    double surfaceDistance = std::numeric_limits<double>::max();  // of the nearest one that hides things
};
