/*
 * Tests candidates against the ray of a tap and keeps the best, by depth and then by angle. A
 * blocking hit replaces even a better find and bars whatever lies farther away, so blocking bodies
 * have to be checked first.
 */
#include "game/screens/map/MapPick.h"

#include <cmath>

std::optional<double> MapPick::HitSphere(const Ray& ray, const Double3& centre, double radius) {
    const Double3 way = ray.origin - centre;
    // Needs a direction of length 1. A ball of radius 3 centred 5 ahead gives half -5 and rest 9,
    // so the ray enters at 5 - 3 = 2. From inside the ball the result is negative.
    const double half = Double3::Dot(ray.direction, way), rest = half * half - way.sqrMagnitude() + radius * radius;
    if (rest <= 0 || -half + std::sqrt(rest) < 0) return {};
    return -half - std::sqrt(rest);
}

bool MapPick::Check(const Candidate& one) {
    const Double3 way = one.centre - ray.origin;
    const auto distance = HitSphere(ray, one.centre, one.radius > 0 ? one.radius : tolerance * way.magnitude());
    if (!distance || *distance > surfaceDistance) return false;
    const double angle = std::atan2(Double3::Cross(way, ray.direction).magnitude(), Double3::Dot(way, ray.direction));
    const bool isBetter = one.depth < bestDepth || (one.depth == bestDepth && angle < bestAngle);
    if (!isBetter && !one.isBlocking) return false;
    found = one.target;
    bestDepth = one.depth;
    bestAngle = angle;
    if (one.isBlocking) surfaceDistance = *distance;
    return true;
}
