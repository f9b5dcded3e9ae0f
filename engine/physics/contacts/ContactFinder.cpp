/*
 * Runs Bullet's collision test for one pair from the broadphase and sifts the points it yields.
 * FindContacts hands a ContactFinder to the pair's algorithm, which reports what it finds through
 * addContactPoint; a point that gets past the checks there goes on to Bullet's own list.
 * DropUnwanted puts points already in a list through the pass-through and filter checks again, so
 * that a changed answer reaches old contacts too.
 */
#include "engine/physics/contacts/ContactFinder.h"

#include "engine/physics/solver/SteadySet.h"

namespace {
struct Sides {
    ColliderState *first, *second;  // as the solver orders them; normals run from the second to the first
};

Sides SidesOf(const btPersistentManifold& points, int firstPiece, int secondPiece) {
    return {ColliderBehind(*points.getBody0(), firstPiece), ColliderBehind(*points.getBody1(), secondPiece)};
}

// The known points and then the new one, as the filters of both leave them
std::vector<ContactCandidates::Point> Ask(const Sides& sides, const btPersistentManifold& points,
                                          const btVector3* position, const btVector3* normal) {
    Collider &first = sides.first->owner, &second = sides.second->owner;
    // The callers match answers to points by their place in the list, so a filter may only mark
    // points, not add, remove or reorder them.
    ContactCandidates asked{first, second, {}};
    for (int i = 0; i < points.getNumContacts(); ++i) {
        const btManifoldPoint& point = points.getContactPoint(i);
        asked.points.push_back({FromBullet(point.getPositionWorldOnB()), FromBullet(point.m_normalWorldOnB)});
    }
    if (position) asked.points.push_back({FromBullet(*position), FromBullet(*normal)});
    if (first.filter) first.filter(asked);
    if (!second.filter) return asked.points;
    // The second filter sees the first one's marks, with the normals turned towards its own
    // collider.
    ContactCandidates turned{second, first, std::move(asked.points)};
    for (ContactCandidates::Point& point : turned.points) point.normal = -point.normal;
    second.filter(turned);
    return turned.points;
}

bool HasFilter(const Sides& sides) { return sides.first->owner.filter || sides.second->owner.filter; }

class ContactFinder final : public btManifoldResult {
public:
    using btManifoldResult::btManifoldResult;

    // The normal runs from the second to the first of the point list's two bodies.
    void addContactPoint(const btVector3& normalOnB, const btVector3& pointOnB, btScalar distance) override {
        btPersistentManifold& known = *m_manifoldPtr;
        // The algorithm may name the two objects in the other order than the list does; piece
        // numbers and wrappers must then be swapped together.
        const bool swapped = known.getBody0() != m_body0Wrap->getCollisionObject();
        const int firstIndex = swapped ? m_index1 : m_index0, secondIndex = swapped ? m_index0 : m_index1;
        const Sides sides = SidesOf(known, firstIndex, secondIndex);
        if (sides.first->PassesThrough(*sides.second)) return;
        // Widened before the distance test below, which reads it back: otherwise a body that feels
        // ground from further off would lose its points.
        known.setContactBreakingThreshold(std::max(gContactBreakingThreshold, ReachOf(known)));
        PointOfContact contact{normalOnB, pointOnB, distance};
        if (!CorrectGroundContact(contact, swapped ? *m_body1Wrap : *m_body0Wrap, firstIndex,
                                  swapped ? *m_body0Wrap : *m_body1Wrap, secondIndex))
            return;
        if (contact.distance > known.getContactBreakingThreshold()) return;
        // The new point was added last, so its answer is at the back.
        if (HasFilter(sides) && Ask(sides, known, &contact.place, &contact.normal).back().dropped) return;
        if (!MakeRoom(known, contact)) return;
        btManifoldResult::addContactPoint(contact.normal, contact.place, contact.distance);
    }
};
}

void DropUnwanted(btPersistentManifold& points) {
    if (!points.getNumContacts()) return;
    const btManifoldPoint& any = points.getContactPoint(0);
    const Sides sides = SidesOf(points, any.m_index0, any.m_index1);
    if (sides.first->PassesThrough(*sides.second)) return points.clearManifold();
    if (!HasFilter(sides)) return;
    const auto asked = Ask(sides, points, nullptr, nullptr);
    // Bullet fills a gap with the last point. Going down, that one has been dealt with already, so
    // the indices still to come match the answers.
    for (int i = points.getNumContacts() - 1; i >= 0; --i)
        if (asked[i].dropped) points.removeContactPoint(i);
}

void FindContacts(btBroadphasePair& pair, btCollisionDispatcher& dispatcher, const btDispatcherInfo& info) {
    auto* first = static_cast<btCollisionObject*>(pair.m_pProxy0->m_clientObject);
    auto* second = static_cast<btCollisionObject*>(pair.m_pProxy1->m_clientObject);
    if (first->isStaticOrKinematicObject() && second->isStaticOrKinematicObject()) return;
    if (!dispatcher.needsCollision(first, second)) return;
    const btCollisionObjectWrapper a(nullptr, first->getCollisionShape(), first, first->getWorldTransform(), -1, -1);
    const btCollisionObjectWrapper b(nullptr, second->getCollisionShape(), second, second->getWorldTransform(), -1, -1);
    // The algorithm stays with the pair and is used again in later steps.
    if (!pair.m_algorithm) pair.m_algorithm = dispatcher.findAlgorithm(&a, &b, nullptr, BT_CONTACT_POINT_ALGORITHMS);
    if (!pair.m_algorithm) return;
    ContactFinder finder(&a, &b);
    pair.m_algorithm->processCollision(&a, &b, info, &finder);
}
