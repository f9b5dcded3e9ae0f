/*
 * Sets up Bullet's world and runs its step with additions around it. `Step` first brings kept
 * contact points and sleepers up to date and turns forces into speeds; `stepSimulation` then calls
 * back into `solveConstraints` and, after it, `integrateTransforms`. So speeds are settled and
 * limited before `FastFlight` predicts where they lead.
 */
#include "engine/physics/solver/Solver.h"

#include <BulletCollision/CollisionDispatch/btCompoundCollisionAlgorithm.h>
#include <BulletCollision/CollisionDispatch/btInternalEdgeUtility.h>

#include "engine/physics/contacts/ContactFinder.h"
#include "engine/physics/solver/FastFlight.h"
#include "engine/physics/solver/Sleep.h"
#include "engine/physics/solver/Stillness.h"

namespace {
// Lets a contact with an edge inside the ground push as the surface there would.
bool SmoothInnerEdge(btManifoldPoint& point, const btCollisionObjectWrapper* a, int partA, int indexA,
                     const btCollisionObjectWrapper* b, int partB, int indexB) {
    // The adjusting function wants the triangle's side first, with the part and index of that
    // side.
    if (a->getCollisionShape()->getShapeType() == TRIANGLE_SHAPE_PROXYTYPE)
        btAdjustInternalEdgeContacts(point, a, b, partA, indexA);
    else btAdjustInternalEdgeContacts(point, b, a, partB, indexB);
    return true;
}

// Spares the search for contacts that nobody is to feel. Only pieces of bodies know their collider.
bool MayTouch(const btCollisionShape* other, const btCollisionShape* piece) {
    const auto* collider = static_cast<const ColliderState*>(piece->getUserPointer());
    // A body's `pieces` shape has no user pointer and so passes, after which its own children are
    // asked.
    return !collider || collider->owner.feelsGround || !other->isConcave();
}
}

SolverParts::SolverParts() : dispatcher(&configuration) {
    configuration.setConvexConvexMultipointIterations(4, 4);
    // Without this flag, contacts of small and large shapes break at the same distance.
    dispatcher.setDispatcherFlags(dispatcher.getDispatcherFlags() &
                                  ~btCollisionDispatcher::CD_USE_RELATIVE_CONTACT_BREAKING_THRESHOLD);
    dispatcher.setNearCallback(FindContacts);
    // This callback and the next are globals of Bullet and hold for every world in the process.
    gContactAddedCallback = SmoothInnerEdge;
    gCompoundChildShapePairCallback = MayTouch;
}

Solver::Solver() : btDiscreteDynamicsWorld(&dispatcher, &broadphase, &impulses, &configuration) {
    setGravity({0, 0, 0});
    // The step then skips the boxes of sleeping bodies, so whoever moves one has to call
    // `updateSingleAabb`.
    setForceUpdateAllAabbs(false);
    btContactSolverInfo& info = getSolverInfo();
    info.m_numIterations = 50;
    info.m_linearSlop = 0.005;
    info.m_warmstartingFactor = 1;
    // Overlap beyond the slop is pushed out without adding speed to the body. A depth of 4 mm is
    // within the slop of 5 mm and stays; 12 mm leaves 7 mm to push out.
    info.m_splitImpulsePenetrationThreshold = 0;
    info.m_restitutionVelocityThreshold = 1;
    info.m_solverMode |= SOLVER_USE_2_FRICTION_DIRECTIONS | SOLVER_INTERLEAVE_CONTACT_AND_FRICTION_CONSTRAINTS;
}

void Solver::AddBody(BodyState& body) {
    // With group and mask 0 a body meets nothing, but the solver still moves it.
    if (body.solid) addRigidBody(&body.solved, Bodies, Bodies | Ground);
    else addRigidBody(&body.solved, 0, 0);
}

void Solver::RemoveBody(BodyState& body) {
    // Has to come first: removal takes away the box that the search needs.
    WakeAround(body.solved);
    removeRigidBody(&body.solved);
}

void Solver::WakeAround(const btCollisionObject& object) { ::WakeAround(object, broadphase); }

void Solver::ForgetPairs(btCollisionObject& object) {
    WakeAround(object);
    if (object.getBroadphaseHandle())
        broadphase.getOverlappingPairCache()->cleanProxyFromPairs(object.getBroadphaseHandle(), &dispatcher);
}

void Solver::Step(double seconds) {
    FollowCentresOfMass();
    // Comes before the forces are used up, so that bodies woken here get theirs in this step.
    WakePushed(m_nonStaticRigidBodies, seconds);
    TurnForcesIntoMotion(seconds);
    // Zero substeps means one step of exactly `seconds`, with no time carried over.
    stepSimulation(seconds, 0);
}

// Friction stops the motion that it sees. Torque that is still to act escapes it, and a ship would creep on for ever.
void Solver::TurnForcesIntoMotion(double seconds) {
    for (int i = 0; i < m_nonStaticRigidBodies.size(); ++i) {
        btRigidBody& body = *m_nonStaticRigidBodies[i];
        if (!body.isActive()) continue;
        body.integrateVelocities(seconds);
        // Else `stepSimulation` would add the same forces again.
        body.clearForces();
    }
}

// Known contact points are kept from the centre of mass. When fuel burns off it moves, the points don't.
void Solver::FollowCentresOfMass() {
    const auto moved = [](const btCollisionObject* object) {
        const btRigidBody* body = btRigidBody::upcast(object);
        return body ? static_cast<BodyState*>(body->getUserPointer())->centreMoved : btVector3(0, 0, 0);
    };
    for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
        btPersistentManifold& points = *dispatcher.getManifoldByIndexInternal(i);
        for (int j = 0; j < points.getNumContacts(); ++j) {
            // If the centre moves 0.1 m along x, a point kept at 0.5 has to be at 0.4. Ground that
            // is no rigid body gives zero.
            points.getContactPoint(j).m_localPointA -= moved(points.getBody0());
            points.getContactPoint(j).m_localPointB -= moved(points.getBody1());
        }
    }
    for (int i = 0; i < m_nonStaticRigidBodies.size(); ++i)
        static_cast<BodyState*>(m_nonStaticRigidBodies[i]->getUserPointer())->centreMoved = {0, 0, 0};
}

void Solver::solveConstraints(btContactSolverInfo& info) {
    contacts.BeforeSolving(dispatcher);
    btDiscreteDynamicsWorld::solveConstraints(info);
    contacts.AfterSolving(dispatcher);
    ComeToRest(dispatcher, m_nonStaticRigidBodies);
    LimitSpin();
}

// A wreck that spins faster gains energy from every touch.
void Solver::LimitSpin() {
    constexpr double fastest = 30;  // rad/s
    for (int i = 0; i < m_nonStaticRigidBodies.size(); ++i) {
        btRigidBody& body = *m_nonStaticRigidBodies[i];
        const double spin = body.getAngularVelocity().length();
        // The axis stays: 45 rad/s is multiplied by 30 / 45.
        if (spin > fastest) body.setAngularVelocity(body.getAngularVelocity() * (fastest / spin));
    }
}

void Solver::integrateTransforms(btScalar seconds) {
    FastFlight flight(*this, seconds);
    for (int i = 0; i < m_nonStaticRigidBodies.size(); ++i)
        flight.BeforeMoving(*static_cast<BodyState*>(m_nonStaticRigidBodies[i]->getUserPointer()));
    btDiscreteDynamicsWorld::integrateTransforms(seconds);
    flight.AfterMoving();
}
