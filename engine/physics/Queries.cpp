/*
 * Answers ray, sweep and touch questions against the collision world. Each query first updates the
 * world, so that moved colliders are found where they are now, then gathers hits through Bullet
 * callbacks and sorts them. Layers are checked here for each collider rather than by Bullet's
 * filter, because the pieces of one body may lie on different layers.
 */
#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>

#include "engine/physics/ClosestPoint.h"
#include "engine/physics/Physics.h"
#include "engine/physics/solver/World.h"
#include "engine/scene/SceneObject.h"

namespace {
bool Sees(int layers, const ColliderState& collider) { return layers & Layer::Mask(collider.owner.object().layer); }

// Of each collider only the nearest hit counts.
void Keep(std::vector<RayHit>& hits, const RayHit& hit) {
    for (RayHit& known : hits)
        if (known.collider == hit.collider) {
            // A ray may cross many triangles of one mesh; the nearest replaces the others,
            // whatever order they come in.
            if (hit.distance < known.distance) known = hit;
            return;
        }
    hits.push_back(hit);
}

std::vector<RayHit> NearestFirst(std::vector<RayHit> hits, int most) {
    // Stable, so hits at equal distance, such as several touches at 0, stay in the order they were
    // found.
    std::stable_sort(hits.begin(), hits.end(),
                     [](const RayHit& a, const RayHit& b) { return a.distance < b.distance; });
    if (int(hits.size()) > most) hits.resize(std::size_t(most));
    return hits;
}

// What both kinds of casts tell about a hit.
template <class Result>
RayHit HitOf(const btCollisionObject& object, const Result& result, bool inWorld, double length) {
    // Bullet gives the normal either in world axes or in those of the object, and inWorld tells
    // which. The distance comes from the share of the way: 0.25 of a length of 8 is 2. The
    // triangle index leads to the collider behind the hit, and 0 is used when Bullet gives no
    // shape details.
    const btVector3& normal = result.m_hitNormalLocal;
    const auto* piece = result.m_localShapeInfo;
    RayHit hit;
    hit.normal = FromBullet(inWorld ? normal : object.getWorldTransform().getBasis() * normal).normalized();
    hit.distance = result.m_hitFraction * length;
    hit.collider = &ColliderBehind(object, piece ? piece->m_triangleIndex : 0)->owner;
    return hit;
}

struct RayResults final : btCollisionWorld::RayResultCallback {
    RayResults(const Double3& origin, const Double3& way, double length, int layers, int most)
        : origin(origin), way(way), length(length), layers(layers), onlyFirst(most == 1) {
        m_collisionFilterGroup = m_collisionFilterMask = btBroadphaseProxy::AllFilter;
        m_flags = btTriangleRaycastCallback::kF_FilterBackfaces;
    }
    btScalar addSingleResult(btCollisionWorld::LocalRayResult& result, bool inWorld) override {
        RayHit hit = HitOf(*result.m_collisionObject, result, inWorld, length);
        hit.point = origin + way * hit.distance;
        // Returning 1 leaves the ray its full length, so that what stands behind an unwanted layer
        // is still found.
        if (!Sees(layers, ColliderState::Of(*hit.collider))) return 1;
        Keep(hits, hit);
        // Without this the fraction stays at 1 and Bullet goes on reporting hits along the whole
        // ray.
        if (onlyFirst) m_closestHitFraction = result.m_hitFraction;  // what lies behind it is skipped
        return m_closestHitFraction;
    }
    Double3 origin, way;
    double length;
    int layers;
    bool onlyFirst;
    std::vector<RayHit> hits;
};

struct SweepResults final : btCollisionWorld::ConvexResultCallback {
    SweepResults(double length, int layers) : length(length), layers(layers) {
        m_collisionFilterGroup = m_collisionFilterMask = btBroadphaseProxy::AllFilter;
    }
    btScalar addSingleResult(btCollisionWorld::LocalConvexResult& result, bool inWorld) override {
        RayHit hit = HitOf(*result.m_hitCollisionObject, result, inWorld, length);
        hit.point = FromBullet(result.m_hitPointLocal);
        if (Sees(layers, ColliderState::Of(*hit.collider))) Keep(hits, hit);
        // Never shortens the sweep, so it reports farther colliders too; Keep sorts out repeats.
        return 1;
    }
    double length;
    int layers;
    std::vector<RayHit> hits;
};

// Everything whose box comes near a ball.
struct Neighbours final : btBroadphaseAabbCallback {
    bool process(const btBroadphaseProxy* proxy) override {
        // Leaves out proxies without a filter group, which the filter of the casts does not let
        // through either.
        if (proxy->m_collisionFilterGroup) found.push_back(static_cast<btCollisionObject*>(proxy->m_clientObject));
        return true;
    }
    std::vector<btCollisionObject*> found;
};

// Until the visitor has seen enough.
template <class F> void ForEachTouched(const Double3& centre, double radius, int layers, F hasEnough) {
    World& world = World::Get();
    world.Update();
    Neighbours near;
    const btVector3 middle = ToBullet(centre), half(radius, radius, radius);
    // The box test is coarse: it also finds things near the corners of the box, beyond the ball.
    // The exact distance is checked in the function below.
    world.solver.getBroadphase()->aabbTest(middle - half, middle + half, near);
    const auto ends = [&](const ColliderState& collider) {
        if (!Sees(layers, collider)) return false;
        const Double3 closest = ClosestPointOn(collider, centre);
        // A point at exactly the radius still touches. The visitor is asked only about colliders
        // that pass both checks, and its true ends the search.
        return !(closest - centre).IsLongerThan(radius) && hasEnough(collider.owner, closest);
    };
    for (const btCollisionObject* object : near.found)
        if (object->getInternalType() != btCollisionObject::CO_RIGID_BODY) {
            if (ends(*ColliderBehind(*object, 0))) return;
        } else
            for (const ColliderState* piece : static_cast<BodyState*>(object->getUserPointer())->colliders)
                if (ends(*piece)) return;
}
}

std::vector<RayHit> Physics::RayHits(const Double3& origin, const Double3& direction, double length, int layers,
                                     int most) {
    World& world = World::Get();
    world.Update();
    const Double3 way = direction.normalized();
    RayResults results(origin, way, length, layers, most);
    // A zero direction has no way to go and gives an empty list.
    if (way != Double3::zero) world.solver.rayTest(ToBullet(origin), ToBullet(origin + way * length), results);
    return NearestFirst(std::move(results.hits), most);
}

std::optional<RayHit> Physics::FirstRayHit(const Double3& origin, const Double3& direction, double length, int layers) {
    const std::vector<RayHit> hits = RayHits(origin, direction, length, layers, 1);
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

std::vector<RayHit> Physics::SphereHits(const Double3& origin, double radius, const Double3& direction, double length,
                                        int layers, int most) {
    std::vector<RayHit> touched;
    // Touches at the start come first and get distance 0. Keep replaces only by a smaller
    // distance, so a later sweep hit on the same collider cannot push them out. This call also
    // updates the world for the sweep below.
    ForEachTouched(origin, radius, layers, [&](Collider& collider, const Double3& point) {
        touched.push_back({point, (origin - point).normalized(), 0, &collider});
        return false;
    });
    const Double3 way = direction.normalized();
    SweepResults results(length, layers);
    results.hits = std::move(touched);
    if (length > 0 && way != Double3::zero) {
        btSphereShape ball(radius);
        World::Get().solver.convexSweepTest(&ball, ToBullet(origin, NoRotation()),
                                            ToBullet(origin + way * length, NoRotation()), results);
    }
    return NearestFirst(std::move(results.hits), most);
}

bool Physics::SphereTouches(const Double3& centre, double radius, int layers) {
    bool any = false;
    // The assignment yields true, which stops at the first collider found.
    ForEachTouched(centre, radius, layers, [&](Collider&, const Double3&) { return any = true; });
    return any;
}
