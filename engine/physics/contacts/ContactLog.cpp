/*
 * Turns the solver's contact points into enter, stay and exit events for bodies. BeforeSolving
 * thins out the points, sets their friction and notes their speeds of approach; AfterSolving
 * gathers them with their impulses into one touch for each pair of colliders; Report compares
 * these with the step before and calls the listeners. The three run in that order, and no point
 * may come or go between the first two, since speeds are matched to points by number alone.
 */
#include "engine/physics/contacts/ContactLog.h"

#include <utility>

#include "engine/log/Log.h"
#include "engine/physics/contacts/ContactFinder.h"

namespace {
template <class F> void ForEachPoint(btDispatcher& dispatcher, F visit) {
    for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
        btPersistentManifold& points = *dispatcher.getManifoldByIndexInternal(i);
        for (int j = 0; j < points.getNumContacts(); ++j) visit(points, points.getContactPoint(j));
    }
}

// Bullet wants the offset from the centre of mass. What is no rigid body counts as standing still.
btVector3 VelocityAt(const btCollisionObject& object, const btVector3& point) {
    const btRigidBody* body = btRigidBody::upcast(&object);
    return body ? body->getVelocityInLocalPoint(point - body->getCenterOfMassPosition()) : btVector3(0, 0, 0);
}

const SurfaceMaterial* SurfaceOf(const ColliderState& collider) {
    return collider.owner.surface ? &*collider.owner.surface : nullptr;
}

// What slides slower than this is held: one step of gravity on a steep slope must not count as sliding.
constexpr double slidingSpeed = 0.2;

// Only motion along the surface counts. With an upward normal, a velocity of (0.3, -5, 0) leaves
// 0.3 m/s, above the limit, so the sliding value is taken.
double FrictionOf(const ColliderState& a, const ColliderState& b, const btVector3& velocity, const btVector3& normal) {
    const Friction friction = Friction::Between(SurfaceOf(a), SurfaceOf(b));
    const btVector3 along = velocity - normal * velocity.dot(normal);
    return along.length2() > slidingSpeed * slidingSpeed ? friction.sliding : friction.atRest;
}
}

ColliderState* ColliderBehind(const btCollisionObject& object, int piece) {
    if (object.getInternalType() != btCollisionObject::CO_RIGID_BODY)
        return static_cast<ColliderState*>(object.getUserPointer());
    // A body whose shape has no numbered pieces comes with -1, which means its first collider.
    return static_cast<BodyState*>(object.getUserPointer())->colliders[std::max(piece, 0)];
}

double ReachOf(const btPersistentManifold& points) {
    double reach = 0;
    for (const btCollisionObject* side : {points.getBody0(), points.getBody1()})
        if (side->getInternalType() == btCollisionObject::CO_RIGID_BODY)
            reach = std::max(reach, static_cast<BodyState*>(side->getUserPointer())->FeelsGroundAt());
    return reach;
}

void ContactLog::BeforeSolving(btDispatcher& dispatcher) {
    // Must come before the loop that numbers the points, as removing some later would shift the
    // rest against their speeds.
    for (int i = 0; i < dispatcher.getNumManifolds(); ++i) DropUnwanted(*dispatcher.getManifoldByIndexInternal(i));
    approaches.clear();
    now.clear();
    ForEachPoint(dispatcher, [&](btPersistentManifold& points, btManifoldPoint& point) {
        const btVector3 place = point.getPositionWorldOnB();
        const btVector3 velocity = VelocityAt(*points.getBody1(), place) - VelocityAt(*points.getBody0(), place);
        approaches.push_back(velocity);
        // Replaces the friction that Bullet itself worked out for the point.
        point.m_combinedFriction =
            FrictionOf(*ColliderBehind(*points.getBody0(), point.m_index0),
                       *ColliderBehind(*points.getBody1(), point.m_index1), velocity, point.m_normalWorldOnB);
    });
}

void ContactLog::AfterSolving(btDispatcher& dispatcher) {
    std::size_t number = 0;
    ForEachPoint(dispatcher, [&](btPersistentManifold& points, btManifoldPoint& point) {
        // Counted before the return below: a skipped point uses up its number too.
        const btVector3& approach = approaches[number++];
        // A point out of reach still counts as a touch if the solver pushed there.
        if (point.getDistance() > ReachOf(points) && point.m_appliedImpulse <= 0) return;
        const ColliderState& first = *ColliderBehind(*points.getBody0(), point.m_index0);
        const ColliderState& second = *ColliderBehind(*points.getBody1(), point.m_index1);
        // Ordering by id gives a pair the same key whichever way round the solver has it. If the
        // first has id 7 and the second 3, the sides are swapped and the sign turns normal,
        // impulse and velocity to match.
        const bool inOrder = first.owner.id() < second.owner.id();
        const double sign = inOrder ? 1 : -1;
        Touch& touch = inOrder ? TouchOf(first, second) : TouchOf(second, first);
        if (touch.points.empty()) touch.approach = FromBullet(approach) * sign;
        const btVector3 impulse = point.m_normalWorldOnB * point.m_appliedImpulse +
                                  point.m_lateralFrictionDir1 * point.m_appliedImpulseLateral1 +
                                  point.m_lateralFrictionDir2 * point.m_appliedImpulseLateral2;
        touch.points.push_back({FromBullet(point.getPositionWorldOnB()), FromBullet(point.m_normalWorldOnB) * sign,
                                FromBullet(impulse) * sign});
    });
    // Report looks touches up by binary search.
    std::sort(now.begin(), now.end());
}

ContactLog::Side ContactLog::SideOf(const ColliderState& collider) {
    RigidBody* body = collider.body ? &collider.body->owner : nullptr;
    return {collider.owner.id(), body ? body->id() : 0, collider.owner, body};
}

// One list of points is one pair of colliders, so its touch is the last one or new.
ContactLog::Touch& ContactLog::TouchOf(const ColliderState& first, const ColliderState& second) {
    // The reference holds only until the next touch is added, which may move the list.
    if (!now.empty() && now.back().sides[0].collider == first.owner.id() &&
        now.back().sides[1].collider == second.owner.id())
        return now.back();
    return now.emplace_back(Touch{{SideOf(first), SideOf(second)}, {}, {}});
}

// Bodies are part of the key, so a collider that changes its body ends the old contact and enters
// a new one.
bool ContactLog::Touch::operator<(const Touch& other) const {
    const auto key = [](const Touch& t) {
        return std::array{t.sides[0].collider, t.sides[1].collider, t.sides[0].body, t.sides[1].body};
    };
    return key(*this) < key(other);
}

void ContactLog::Report() {
    // Moves this step's touches into the place of the last ones and leaves none for the next. With
    // A and B before and B and C now, B stays, C enters and A exits; the list named ended still
    // holds both A and B.
    const std::vector<Touch> ended = std::exchange(before, std::exchange(now, {}));
    const std::vector<Touch>& current = before;
    const auto has = [](const std::vector<Touch>& list, const Touch& touch) {
        return std::binary_search(list.begin(), list.end(), touch);
    };
    for (const Touch& touch : current)
        Tell(touch, has(ended, touch) ? &RigidBody::onContactStay : &RigidBody::onContactEnter);
    for (const Touch& touch : ended)
        if (!has(current, touch))
            Tell({{touch.sides[0], touch.sides[1]}, touch.approach, {}}, &RigidBody::onContactExit);
}

void ContactLog::Tell(const Touch& touch, Listeners listeners) {
    for (int side = 0; side < 2; ++side) {
        const Ref<RigidBody>& body = touch.sides[side].bodyRef;
        if (!body || (body.get()->*listeners).IsEmpty()) continue;
        // Touches are kept as the first side sees them, so the second gets everything but the
        // positions reversed.
        const double sign = side ? -1 : 1;
        Contact contact{touch.sides[side].colliderRef, touch.sides[1 - side].colliderRef, touch.approach * sign,
                        touch.points};
        for (ContactPoint& point : contact.points) point.normal *= sign, point.impulse *= sign;
        // A listener that throws must not keep the others from being told.
        try {
            (body.get()->*listeners)(contact);
        } catch (const std::exception& error) { Log::Exception(error, "contact listener"); }
    }
}
