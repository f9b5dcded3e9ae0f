/*
 * Finds bodies that would end the step deep in the ground and puts them back to where they met it.
 * `BeforeMoving` has to see a body after its contacts are solved and before its place is
 * integrated: it filters by speed and by box, takes away speed into known contacts, then sweeps
 * the pieces along their way. What it finds goes into `stops`, which `AfterMoving` applies once
 * Bullet has moved the bodies. An object serves a single step, since `stops` is never emptied.
 */
#include "engine/physics/solver/FastFlight.h"

#include <BulletCollision/CollisionDispatch/btCollisionObjectWrapper.h>

#include "engine/physics/solver/Solver.h"

namespace {
constexpr double tolerance = 0.15;  // metres: what the solver itself pushes out again
constexpr double bite = 0.005;      // metres a stopped body is left inside the ground

btTransform PlaceAfter(const btRigidBody& body, double seconds) {
    btTransform place;
    const_cast<btRigidBody&>(body).predictIntegratedTransform(seconds, place);
    return place;
}

btTransform PlaceOfPiece(const BodyState& body, int piece, const btTransform& place) {
    // Goes from the centre of mass through the child that shifts by it to the piece. `place` is
    // therefore that of the centre of mass, not of the object.
    return place * body.shape.getChildTransform(0) * body.pieces.getChildTransform(piece);
}

// How far the piece reaches above a plane; negative when something of it is below.
double Clearance(const btConvexShape& shape, const btTransform& place, const btVector3& normal,
                 const btVector3& point) {
    // A vector times a matrix multiplies by the transpose, which brings the direction into the
    // shape's axes. A sphere of radius 1 whose middle is 0.7 above the plane gives -0.3.
    return normal.dot(place * shape.localGetSupportingVertex(-normal * place.getBasis()) - point);
}

const btConvexShape& Shape(const BodyState& body, int piece) { return *body.colliders[piece]->solid.shape; }

struct NearGround final : btBroadphaseAabbCallback {
    bool process(const btBroadphaseProxy* proxy) override {
        if (proxy->m_collisionFilterGroup == Solver::Ground)
            found.push_back(ColliderBehind(*static_cast<btCollisionObject*>(proxy->m_clientObject), 0));
        return true;
    }
    std::vector<ColliderState*> found;
};

// The first place where one piece meets one collider of the ground for real.
struct Impact final : btCollisionWorld::ConvexResultCallback {
    const btConvexShape& shape;
    const btTransform &start, &end;
    const btTransform& groundPlace;
    const GroundShape* surface;
    double first = 1;

    Impact(const btConvexShape& shape, const btTransform& start, const btTransform& end, const btTransform& groundPlace,
           const GroundShape* surface)
        : shape(shape), start(start), end(end), groundPlace(groundPlace), surface(surface) {}

    btScalar addSingleResult(btCollisionWorld::LocalConvexResult& hit, bool inWorld) override {
        btVector3 normal = inWorld ? hit.m_hitNormalLocal : groundPlace.getBasis() * hit.m_hitNormalLocal;
        // The sweep's normal may lean where an edge is hit; the triangle's own tells which side is
        // outside.
        if (surface) normal = groundPlace.getBasis() * surface->NormalOf(hit.m_localShapeInfo->m_triangleIndex);
        const btVector3& point = hit.m_hitPointLocal;
        // A hit at the very start means that the piece already touches. It counts only if the
        // piece was still wholly above the plane.
        const bool fromOutside = hit.m_hitFraction >= 0.01 || Clearance(shape, start, normal, point) > 0;
        // Ending 0.1 m deep is left to the solver, 0.4 m is not.
        if (fromOutside && Clearance(shape, end, normal, point) < -tolerance)
            first = std::min(first, hit.m_hitFraction);
        // `m_closestHitFraction` is never lowered, so a hit that is turned down here can't hide a
        // later one that counts.
        return 1;
    }
};
}

void FastFlight::BeforeMoving(BodyState& body) {
    if (body.kinematic || !body.solid || !body.continuous) return;
    btRigidBody& solved = body.solved;
    // With steps of 0.02 s, 5 m/s covers 0.1 m and is let through, while 10 m/s covers 0.2 m and
    // is looked at.
    if (solved.getLinearVelocity().length() * seconds < tolerance || !IsGroundAhead(body)) return;
    // Comes before `FreeWay`, which predicts with the speed that is left.
    BrakeIntoContacts(body);
    const double free = FreeWay(body);
    if (free >= 1) return;
    // The bite is a length turned into time: at 100 m/s it adds 0.00005 s. After braking the body
    // may hardly move, so the divisor is kept at 1 or more.
    const double until = free * seconds + bite / std::max(solved.getLinearVelocity().length(), 1.0);
    stops.push_back({&solved, PlaceAfter(solved, until)});
}

// Roughly, but quickly: most that fly have nothing near them.
bool FastFlight::IsGroundAhead(const BodyState& body) const {
    const btBroadphaseProxy& box = *body.solved.getBroadphaseHandle();
    const btVector3 way = body.solved.getLinearVelocity() * seconds;
    const double turn = body.solved.getAngularVelocity().length() * seconds;
    // Bounds how far a point can swing: 0.1 rad with a diagonal of 10 m widens the box by 1 m on
    // every side.
    const double swing = turn == 0 ? 0 : turn * (box.m_aabbMax - box.m_aabbMin).length();
    const btVector3 around(swing, swing, swing);
    btVector3 lowest = box.m_aabbMin, highest = box.m_aabbMax;
    lowest.setMin(box.m_aabbMin + way);
    highest.setMax(box.m_aabbMax + way);
    NearGround near;
    solver.getBroadphase()->aabbTest(lowest - around, highest + around, near);
    return !near.found.empty();
}

void FastFlight::BrakeIntoContacts(BodyState& body) const {
    const btTransform end = PlaceAfter(body.solved, seconds);
    btDispatcher& dispatcher = *solver.getDispatcher();
    for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
        const btPersistentManifold& points = *dispatcher.getManifoldByIndexInternal(i);
        const bool first = points.getBody0() == &body.solved;
        const btCollisionObject& other = *(first ? points.getBody1() : points.getBody0());
        if ((!first && points.getBody1() != &body.solved) || !other.isStaticObject()) continue;
        for (int j = 0; j < points.getNumContacts(); ++j) {
            const btManifoldPoint& point = points.getContactPoint(j);
            const int piece = first ? point.m_index0 : point.m_index1;
            // Bullet's normal points from B to A; turned round if need be, it points from the
            // ground to the body.
            const btVector3 normal = first ? point.m_normalWorldOnB : -point.m_normalWorldOnB;
            const btVector3 place = first ? point.getPositionWorldOnB() : point.getPositionWorldOnA();
            if (Clearance(Shape(body, piece), PlaceOfPiece(body, piece, end), normal, place) > -tolerance) continue;
            const btVector3 velocity = body.solved.getLinearVelocity();
            // Takes only the part that goes into the ground: (10, -4, 0) on a floor with normal
            // (0, 1, 0) becomes (10, 0, 0). A body already leaving keeps its speed.
            body.solved.setLinearVelocity(velocity - normal * std::min(0.0, velocity.dot(normal)));
        }
    }
}

double FastFlight::FreeWay(const BodyState& body) const {
    const btTransform start = body.solved.getWorldTransform(), end = PlaceAfter(body.solved, seconds);
    btVector3 lowest, highest, lowestAtEnd, highestAtEnd;
    body.shape.getAabb(start, lowest, highest);
    body.shape.getAabb(end, lowestAtEnd, highestAtEnd);
    lowest.setMin(lowestAtEnd);
    highest.setMax(highestAtEnd);
    NearGround near;
    solver.getBroadphase()->aabbTest(lowest, highest, near);

    double free = 1;
    for (ColliderState* ground : near.found) {
        const GroundShape* surface = ground->Surface();
        const btCollisionShape* shape = ground->solid.shape.get();
        if (surface) shape = surface->shape();
        const btTransform place = surface ? ground->SurfacePlace() : ground->place();
        for (int piece = 0; piece < int(body.colliders.size()); ++piece) {
            if (ground->PassesThrough(*body.colliders[piece])) continue;
            const btTransform from = PlaceOfPiece(body, piece, start), to = PlaceOfPiece(body, piece, end);
            Impact impact(Shape(body, piece), from, to, place, surface);
            btCollisionWorld::objectQuerySingle(&Shape(body, piece), from, to, ground->ground.get(), shape, place,
                                                impact, 0);
            free = std::min(free, impact.first);
        }
    }
    return free;
}

void FastFlight::AfterMoving() {
    for (const Stop& stop : stops) stop.body->proceedToTransform(stop.place);
}
