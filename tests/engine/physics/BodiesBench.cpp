// Twenty rockets of a hundred parts, flying and standing, beside the bare solver doing the same.
#include <benchmark/benchmark.h>

#include <btBulletDynamicsCommon.h>

#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/solver/World.h"
#include "engine/scene/Scene.h"
#include "tests/Seconds.h"

namespace {
// The parts are stacked along y, so a rocket is 100 * 0.1 = 10 m tall. BareFleet counts on this
// with its shift of 5 m.
constexpr int rockets = 20, parts = 100;
constexpr Double3 gravity{0, -9.8, 0}, partSize{2, 0.1, 2}, flight{0, 0, 100};

// The whole-number division makes rows of five: rocket 7 comes to x = 20, z = 10.
Double3 PlaceOf(int rocket, bool standing) { return {rocket % 5 * 10.0, standing ? 0.0 : 1000.0, rocket / 5 * 10.0}; }
Double3 PlaceIn(int part) { return {0, partSize.y * (part + 0.5), 0}; }

struct Fleet {
    // VelocityChange takes metres per second, hence gravity times the length of a step. A flying
    // fleet gets no pull.
    explicit Fleet(bool standing) : pull(standing ? gravity * Clock::stepLength : Double3::zero) {
        Frame::Reset();
        Physics::Start();
        Scene& scene = Scenes::New("Bench");
        SceneObject& slab = scene.Add("slab");
        slab.transform.SetPosition({0, -0.5, 0});
        slab.Add<BoxCollider>([](BoxCollider& box) { box.size = {200, 1, 200}; });
        for (int i = 0; i < rockets; ++i) {
            SceneObject& rocket = scene.Add("rocket");
            rocket.transform.SetPosition(PlaceOf(i, standing));
            for (int j = 0; j < parts; ++j) {
                SceneObject& part = rocket.AddChild("part");
                part.transform.SetLocalPosition(PlaceIn(j));
                part.Add<BoxCollider>([](BoxCollider& box) { box.size = partSize; });
            }
            bodies.push_back(&rocket.Add<RigidBody>());
        }
        for (RigidBody* body : bodies) body->SetVelocity(standing ? Double3::zero : flight);
        // Standing rockets come to rest in these steps, so that the landing isn't timed.
        for (int i = 0; i < 100; ++i) Step();
    }
    ~Fleet() { Frame::Reset(); }

    // Calls two services of a frame directly, so that nothing else of a frame is timed. The pull
    // goes in before the bodies move and has to be given anew in each step.
    void Step() {
        for (RigidBody* body : bodies) body->AddForce(pull, ForceMode::VelocityChange);
        Frame::services.moveBodies();
        Frame::services.reportContacts();
    }
    Double3 pull;  // in each step
    std::vector<RigidBody*> bodies;
};

struct BareFleet {
    explicit BareFleet(bool standing) : speed(0, 0, standing ? 0 : flight.z) {
        // Both sides solve with the same settings, or the ratio would compare accuracy instead of
        // overhead. Steps builds the Fleet first, which starts the physics.
        world.getSolverInfo() = World::Get().solver.getSolverInfo();
        world.setForceUpdateAllAabbs(false);
        configuration.setConvexConvexMultipointIterations(4, 4);
        world.setGravity({0, standing ? gravity.y : 0, 0});
        Add(slab, 0, {0, -0.5, 0});
        for (int j = 0; j < parts; ++j) {
            // Bullet takes the origin of a shape for its centre of mass, so the stack is lowered
            // by half its height: part 0 lies at 0.05 - 5 = -4.95. The places given to Add make up
            // for it with 5 m upwards.
            const Double3 place = PlaceIn(j) - Double3(0, 5, 0);
            rocket.addChildShape(btTransform(btQuaternion::getIdentity(), {place.x, place.y, place.z}), &part);
        }
        for (int i = 0; i < rockets; ++i) Add(rocket, 1, PlaceOf(i, standing) + Double3(0, 5, 0));
        for (int i = 0; i < 100; ++i) Step();
    }
    // The bodies are destroyed before the world, being declared after it. The world holds plain
    // pointers to them and has to let go first.
    ~BareFleet() {
        for (const auto& body : bodies) world.removeRigidBody(body.get());
    }

    // A mass of 0 makes a body static for Bullet, so the slab gets neither inertia nor speed.
    void Add(btCollisionShape& shape, double mass, const Double3& place) {
        btVector3 inertia(0, 0, 0);
        if (mass > 0) shape.calculateLocalInertia(mass, inertia);
        btRigidBody::btRigidBodyConstructionInfo info(mass, nullptr, &shape, inertia);
        info.m_startWorldTransform.setOrigin({place.x, place.y, place.z});
        bodies.push_back(std::make_unique<btRigidBody>(info));
        // Bodies at rest would otherwise fall asleep and cost next to nothing, which would spoil
        // the comparison of standing rockets.
        bodies.back()->setActivationState(DISABLE_DEACTIVATION);
        if (mass > 0) bodies.back()->setLinearVelocity(speed);
        world.addRigidBody(bodies.back().get());
    }
    // With 0 substeps Bullet takes the given time as one single step instead of dividing it into
    // its own fixed ones.
    void Step() { world.stepSimulation(Clock::stepLength, 0); }

    btVector3 speed;
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver solver;
    btDiscreteDynamicsWorld world{&dispatcher, &broadphase, &solver, &configuration};
    // Bullet wants half extents: this is the same slab of 200 x 1 x 200 m as in Fleet.
    btBoxShape slab{{100, 0.5, 100}}, part{{partSize.x / 2, partSize.y / 2, partSize.z / 2}};
    btCompoundShape rocket;
    std::vector<std::unique_ptr<btRigidBody>> bodies;
};

template <class Fleet> double SecondsOfSteps(Fleet& fleet) {
    return SecondsFor(20, [&] { fleet.Step(); });
}

void Steps(benchmark::State& state, bool standing) {
    Fleet fleet(standing);
    BareFleet bare(standing);
    for (auto _ : state) fleet.Step();
    // The least of many short runs: what other programs take from the machine doesn't count.
    double ours = SecondsOfSteps(fleet), theirs = SecondsOfSteps(bare);
    // The two take turns, so that a slow spell of the machine meets both.
    for (int i = 0; i < 200; ++i) {
        ours = std::min(ours, SecondsOfSteps(fleet));
        theirs = std::min(theirs, SecondsOfSteps(bare));
    }
    state.counters["times the bare solver"] = ours / theirs;
}
void bodiesFlying(benchmark::State& state) { Steps(state, false); }
void bodiesStanding(benchmark::State& state) { Steps(state, true); }
BENCHMARK(bodiesFlying)->Unit(benchmark::kMicrosecond);
BENCHMARK(bodiesStanding)->Unit(benchmark::kMicrosecond);

// Any question brings the bodies up to date.
void TakeOver() { Physics::FirstRayHit({0, -100, 0}, {0, -1, 0}, 1); }

void bodiesAddAndRemoveACollider(benchmark::State& state) {
    Fleet fleet(false);
    SceneObject& rocket = fleet.bodies[0]->object();
    for (auto _ : state) {
        SceneObject& part = rocket.AddChild("part");
        part.Add<BoxCollider>();
        // The ray starts below the slab and points down, so it meets nothing and the time goes
        // into taking over the new part.
        TakeOver();
        part.DestroyNow();
        TakeOver();
    }
}
void bodiesMoveACollider(benchmark::State& state) {
    Fleet fleet(false);
    Transform& part = fleet.bodies[0]->object().child(50).transform;
    double place = 0;
    for (auto _ : state) {
        // A new place each time, so that there is a real change to take over.
        part.SetLocalPosition({place += 0.001, 0, 0});
        TakeOver();
    }
}
void bodiesSetMassAndCentre(benchmark::State& state) {
    Fleet fleet(false);
    double mass = 20;
    for (auto _ : state) {
        fleet.bodies[0]->SetMass(mass += 0.001);
        fleet.bodies[0]->SetCentreOfMass({0, mass / 4, 0});
    }
}
void bodiesRay(benchmark::State& state) {
    Fleet fleet(true);
    // A height of 5.02 lies within part 50 of the first rocket, which reaches from 5.0 to 5.1. The
    // ray meets its side at x = -1 after about 4 of its 8 m.
    for (auto _ : state) benchmark::DoNotOptimize(Physics::FirstRayHit({-5, 5.02, 0.3}, {1, 0, 0.01}, 8));
}
BENCHMARK(bodiesAddAndRemoveACollider);
BENCHMARK(bodiesMoveACollider);
BENCHMARK(bodiesSetMassAndCentre);
BENCHMARK(bodiesRay);
}
