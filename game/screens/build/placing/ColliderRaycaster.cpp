/*
 * Finds where a ray passes closest to convex colliders by walking along it. At its stops it
 * measures the gap to the colliders still in question and remembers the latest measure of each.
 * Once a gap grows, the measure before becomes the hit and that collider drops out. The smallest
 * gap sets the length of the next step, so the walk slows down near surfaces.
 */
#include "game/screens/build/placing/ColliderRaycaster.h"

#include <limits>

#include "engine/log/Log.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"

namespace {
constexpr int mostSteps = 101;
constexpr double touching = 0.05;  // metres

struct Candidate : ColliderRaycaster::Hit {
    void Measure(const Double3& march, const Double3& closest, double gap) {
        rayPoint = march;
        point = closest;
        distance = gap;
        normal = gap > 1e-5 ? (march - closest) / gap : Double3();
    }
};
}

ColliderRaycaster::Hit ColliderRaycaster::Hit::FromPhysicsHit(const RayHit& hit) {
    return {hit.collider, hit.point, hit.point, hit.normal, hit.distance};
}

std::vector<ColliderRaycaster::Hit> ColliderRaycaster::Raycast(const Ray& ray,
                                                               const std::vector<Collider*>& colliders) {
    std::vector<Candidate> candidates;
    for (Collider* collider : colliders) {
        if (dynamic_cast<MeshCollider*>(collider)) Log::Error("Can't use collider " + collider->object().name);
        else candidates.push_back({{collider, {}, {}, {}, std::numeric_limits<double>::max()}});
    }
    std::vector<Hit> hits;
    Double3 march = ray.origin;
    for (int step = 0; step < mostSteps && !candidates.empty(); ++step) {
        double least = std::numeric_limits<double>::max();
        // From back to front, since erasing an entry moves only those behind it, which were
        // already measured.
        for (std::size_t i = candidates.size(); i-- > 0 && least >= touching;) {
            const Double3 closest = candidates[i].collider->ClosestPoint(march);
            const double gap = Double3::Distance(closest, march);
            least = std::min(least, gap);
            if (gap > candidates[i].distance) {  // the ray moves away again
                hits.push_back(candidates[i]);
                candidates.erase(candidates.begin() + long(i));
            } else candidates[i].Measure(march, closest, gap);
        }
        // With a direction of length one, a smallest gap of 8 m gives a step of 2 m, one of 0.4 m
        // only 0.1 m. At a gap of zero the walk stands still, so no gap grows and no further hit
        // follows.
        march += ray.direction * (0.25 * least);
    }
    return hits;
}
