/*
 * Compares the motion of bodies with what mechanics predicts: orbits, sliding, lift-off, spin and
 * impulses, and bodies that rest or hit the ground at high speed. Most expected values are worked
 * out by hand from mass, shape and time. Frame::Run moves bodies without gravity, so tests that
 * need weight use Fall or add the pull themselves in each step. The last tests cover bodies moved
 * by code, bodies below other bodies and the place shown between two steps.
 */
#include "tests/engine/physics/TestBodies.h"

namespace {
class RigidBodyTest : public BodiesTest {};

// Where gravity alone takes a body that starts at its lowest point on the x axis, moving towards z.
struct Ellipse {
    // The speed has to lie between that of a circle and that of escape, here about 7673 and 10851
    // m/s. Slower, the start would be the highest point; faster, the path would not close.
    double pull, lowest, speed;  // of the planet: m³/s²; metres; m/s
    Double3 At(double time) const {
        // The long half axis follows from the energy at the lowest point: here about 7.418e6 m,
        // with an eccentricity e of 0.087.
        const double axis = 1 / (2 / lowest - speed * speed / pull), e = 1 - lowest / axis;
        const double mean = time * std::sqrt(pull / (axis * axis * axis));
        double angle = mean;
        // Solves Kepler's equation, angle = mean + e sin(angle), by putting the result in again.
        // Each round shrinks the error at least by the factor e, so fifty are plenty for this
        // orbit.
        for (int i = 0; i < 50; ++i) angle = mean + e * std::sin(angle);
        return {axis * (std::cos(angle) - e), 0, axis * std::sqrt(1 - e * e) * std::sin(angle)};
    }
};
}

TEST_F(RigidBodyTest, StaysOnItsOrbitForAnHour) {
    const Ellipse path{3.986e14, 6.771e6, 8000};
    const auto pull = [&](const Double3& place) {
        // Gives a change of speed for one step rather than an acceleration, as VelocityChange
        // wants it.
        return place * (-path.pull / std::pow(place.magnitude(), 3)) * Clock::stepLength;
    };
    RigidBody& ship = AddBody({path.lowest, 0, 0});
    // One step pulls by about 0.17 m/s, so half of that is taken off before the start. The first
    // push then brings the speed half a step ahead of the place, where it stays for the whole
    // flight.
    ship.SetVelocity(Double3(0, 0, path.speed) - pull(ship.centreOfMass()) / 2);  // speeds stand between two steps
    for (int i = 0; i < 3600 * 50; ++i) {
        ship.AddForce(pull(ship.centreOfMass()), ForceMode::VelocityChange);
        Frame::Run(Clock::stepLength);
    }
    EXPECT_LT(Double3::Distance(ship.centreOfMass(), path.At(3600)), 0.05);
}

TEST_F(RigidBodyTest, ARocketStandsStillOnItsPad) {
    const struct {
        const char* name;
        int feet;
        bool terrain;
        double slope;  // degrees
    } cases[] = {{"flat base", 0, false, 0},  {"flat base on terrain", 0, true, 0},  {"slope", 0, true, 5},
                 {"three feet", 3, false, 0}, {"three feet on terrain", 3, true, 0}, {"feet on a slope", 4, true, 5}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        const double rise = std::tan(one.slope * degrees);
        Collider& ground = one.terrain ? AddTerrain([&](double x, double) { return x * rise; }) : AddSlab();
        SceneObject& rocket = scene.Add("rocket");
        rocket.transform.SetPosition({0, 0.2, 0});
        // Tilted like the ground, so that the base or the feet come down flat.
        rocket.transform.SetRotation(AngleAxis(one.slope, Double3::forward));
        // Each foot replaces a tank, which leaves fifty boxes in each case. The lowest tank ends
        // at 0.275 and the feet at 0, so where there are feet, they carry the rocket.
        for (int i = 0; i < 50 - one.feet; ++i) AddBox(rocket.AddChild("tank"), {2, 0.25, 2}, {0, 0.4 + i * 0.25, 0});
        for (int i = 0; i < one.feet; ++i) {
            const double way = 2 * pi * i / one.feet;
            AddBox(rocket.AddChild("foot"), {0.3, 0.3, 0.3}, {2 * std::cos(way), 0.15, 2 * std::sin(way)});
        }
        RigidBody& body = rocket.Add<RigidBody>();
        body.SetMass(20);
        Fall({&body}, 10);
        EXPECT_LT(body.velocity().magnitude(), 0.001);
        EXPECT_GT(rocket.transform.up().y, 0.99);  // and has not toppled
        ground.object().DestroyNow();
        rocket.DestroyNow();
    }
}

TEST_F(RigidBodyTest, NothingFallsThroughTheGround) {
    for (const bool terrain : {true, false})
        for (const double speed : {50, 100, 300, 1000}) {
            SCOPED_TRACE(speed);
            SCOPED_TRACE(terrain ? "terrain" : "slab");
            Collider& ground = terrain ? AddTerrain([](double, double) { return 0; }) : AddSlab();
            std::vector<RigidBody*> dropped;
            for (int i = 0; i < 100; ++i) {
                // The uneven heights make the bodies reach the ground at different moments within
                // a step. At 1000 m/s a step covers 20 m, far more than the thickness of a box.
                const Double3 place((i % 10 - 5) * 15 + 0.1 * i, 20 + 0.37 * i, (i / 10 - 5) * 15);
                RigidBody& body = AddBody(place, i % 2 ? Double3(0.3, 0.3, 0.3) : Double3(1, 6, 1));
                if (i % 2 == 0) AddBox(body.object().AddChild("tip"), {0.5, 2, 0.5}, {0, 4, 0});
                body.transform().SetRotation(FromEuler({i * 37.0, i * 73.0, 0}));
                body.SetVelocity({0, -speed, speed * 0.3});
                dropped.push_back(&body);
            }
            // Two seconds are enough even at 50 m/s: that is 100 m, and the highest body starts
            // below 57 m.
            for (int i = 0; i < 100; ++i) Frame::Run(Clock::stepLength);
            int lost = 0;
            for (RigidBody* body : dropped) {
                const Double3 place = body->centreOfMass();
                // Bodies that flew sideways past 99 m don't count, as they may have left the
                // ground over its edge.
                lost += place.y < -0.2 && std::abs(place.x) < 99 && std::abs(place.z) < 99;
                body->object().DestroyNow();
            }
            EXPECT_EQ(lost, 0);
            ground.object().DestroyNow();
        }
}

TEST_F(RigidBodyTest, GroundHoldsOrLetsSlide) {
    const double slope = 20, steepness = std::tan(slope * degrees);  // 0.36
    AddTerrain([&](double x, double) { return x * steepness; });
    const auto slide = [&](double atRest, double sliding, double push) {
        // The middle lies half the thickness away from the slope, so the sledge starts out
        // touching it, without a fall.
        RigidBody& sledge = AddBody(AngleAxis(slope, Double3::forward) * Double3(0, 0.2, 0), {2, 0.4, 2});
        sledge.transform().SetRotation(AngleAxis(slope, Double3::forward));
        sledge.object().Get<Collider>()->surface = SurfaceMaterial{atRest, sliding};
        // The ground rises with x, so the way down is to the left.
        sledge.SetVelocity(sledge.transform().right() * -push);
        Fall({&sledge}, 2);
        const double speed = sledge.velocity().magnitude();
        sledge.object().DestroyNow();
        return speed;
    };
    const auto expected = [&](double friction, double push) {
        // Speed after two seconds downhill: for a friction of 0.2 it is 19.6 * (0.342 - 0.2 *
        // 0.940) = 3.02 m/s, and without friction 6.70.
        return push + 2 * 9.8 * (std::sin(slope * degrees) - friction * std::cos(slope * degrees));
    };
    EXPECT_NEAR(slide(0.2, 0.2, 0), expected(0.2, 0), 0.05);
    EXPECT_NEAR(slide(0, 0, 0), expected(0, 0), 0.05);
    // A slope of 20 degrees needs a friction of 0.36. The 0.5 at rest holds the sledge, but once
    // it moves, just 0.2 acts and it keeps sliding.
    EXPECT_LT(slide(0.5, 0.2, 0), 0.001);  // held as long as nobody pushes
    EXPECT_NEAR(slide(0.5, 0.2, 1), expected(0.2, 1), 0.05);
}

TEST_F(RigidBodyTest, LiftsOffWhenThrustBeatsWeight) {
    AddSlab();
    RigidBody& rocket = AddBody({0, 5, 0}, {2, 10, 2});
    Fall({&rocket}, 3);
    for (int i = 0; i < 500; ++i) {
        // Given again for each step, as a force lasts no longer. Against gravity 0.0098 m/s² is
        // left over, which makes 0.098 m/s in ten seconds, provided the ground doesn't hold the
        // rocket back.
        rocket.AddForce(gravity * -1.001, ForceMode::Acceleration);
        Fall({&rocket}, 0.02);
    }
    EXPECT_NEAR(rocket.velocity().y, 10 * 0.0098, 0.002);
}

TEST_F(RigidBodyTest, TurnsAsItsShapeAndMassDemand) {
    RigidBody& body = AddBody({3, 4, 5}, {1, 2, 3});
    SceneObject& side = body.object().AddChild("side");
    side.transform.SetLocalPose({4, 0, 0}, AngleAxis(90, Double3::up));
    // Mirroring must not turn volume or inertia negative. The box becomes 3 x 2 x 1 and the turn
    // swaps x and z, so both bricks weigh the same and the middle lies at x = (3 + 7) / 2 = 5.
    side.transform.SetLocalScale({2, 2, -2});
    AddBox(side, {1.5, 1, 0.5}, {0, 0, 0});  // stands there as 1 x 2 x 3 again
    body.SetMass(24);
    // Two bricks of 12: each m/12 (b² + c²), and m d² for the distance of 2 m from the middle.
    const Double3 inertia(2 * 13, 2 * (10 + 48), 2 * (5 + 48));
    EXPECT_NEAR(Double3::Distance(body.inertia(), inertia), 0, 1e-9);
    EXPECT_NEAR(Double3::Distance(body.centreOfMass(), {5, 4, 5}), 0, 1e-9);

    body.transform().SetRotation(AngleAxis(90, Double3::forward));
    // The body's own y axis now points to -x. An impulse as large as the inertia about that axis
    // gives exactly 1 rad/s.
    body.AddLocalTorque({0, inertia.y, 0}, ForceMode::Impulse);
    EXPECT_NEAR(Double3::Distance(body.angularVelocity(), {-1, 0, 0}), 0, 1e-9);

    // Switched off, the body still answers with the inertia of its shape.
    body.object().SetActive(false);
    EXPECT_NEAR(Double3::Distance(body.inertia(), inertia), 0, 1e-9);
}

TEST_F(RigidBodyTest, IsPushedAsTheShapeThatItJustGot) {
    RigidBody &pushed = AddBody({}, {1, 4, 3}), &turned = AddBody({9, 0, 0}, {1, 4, 3});
    for (RigidBody* body : {&pushed, &turned}) body->SetMass(12), body->SetCentreOfMass({});  // m/12 (1² + 4²) = 17
    // No step runs between the new mass and the push, so the impulse must already meet the new
    // inertia. At 1 m from the centre, 17 Ns give a torque of 17 and so 1 rad/s, the same as the
    // direct torque below.
    pushed.AddForceAt({0, 17, 0}, {1, 0, 0}, ForceMode::Impulse);
    turned.AddLocalTorque({0, 0, 17}, ForceMode::Impulse);
    for (const RigidBody* body : {&pushed, &turned}) EXPECT_NEAR(body->angularVelocity().z, 1, 1e-9);
}

TEST_F(RigidBodyTest, AForceActsForOneStepAndAnImpulseAtOnce) {
    RigidBody& body = AddBody({});
    body.SetMass(2);
    body.SetCentreOfMass({0, 1, 0});
    // Aimed at the centre of mass, which was just moved there, so it must not cause any spin.
    body.AddForceAt({100, 0, 0}, {0, 1, 0});
    EXPECT_EQ(body.velocity(), Double3::zero);
    Frame::Run(0.02);
    // The second frame shows that the force is used up and doesn't act again.
    Frame::Run(0.02);
    EXPECT_NEAR(Double3::Distance(body.velocity(), {1, 0, 0}), 0, 1e-12);  // 100 N for 0.02 s on 2 kg
    EXPECT_EQ(body.angularVelocity(), Double3::zero);
    body.AddForce({0, 6, 0}, ForceMode::Impulse);
    EXPECT_NEAR(body.velocity().y, 3, 1e-12);
}

TEST_F(RigidBodyTest, TakesItsSpinAlongWhenItsCentreOfMassMoves) {
    RigidBody& body = AddBody({});
    body.SetAngularVelocity({0, 0, 2});
    body.SetCentreOfMass({3, 0, 0});
    EXPECT_EQ(body.transform().position(), Double3::zero);
    // The new centre lies 3 m from the old one and circles it at 2 rad/s, hence 6 m/s. Keeping the
    // old speed would make the body jump to another motion; the old centre must still stand still.
    EXPECT_NEAR(Double3::Distance(body.velocity(), {0, 6, 0}), 0, 1e-12);
    EXPECT_NEAR(body.VelocityAt({}).magnitude(), 0, 1e-12);
}

TEST_F(RigidBodyTest, AKinematicBodyMovesOnlyWhenCodeMovesIt) {
    RigidBody &rails = AddBody({}), &stone = AddBody({0, 1.2, 0});
    rails.SetVelocity({5, 0, 0});
    rails.AddForce({100, 0, 0});
    // Speed and force were given before, and both must be without effect from here on.
    rails.SetKinematic(true);
    Fall({&rails, &stone}, 2);
    EXPECT_EQ(rails.transform().position(), Double3::zero);
    EXPECT_NEAR(stone.transform().position().y, 1, 0.01);  // it carries all the same
    rails.transform().SetPosition({100, 0, 0});
    Frame::Run(0.02);
    rails.SetKinematic(false);
    // The jump of 100 m within a step must not be left behind as a speed when the body is set
    // free.
    EXPECT_EQ(rails.velocity(), Double3::zero);
}

TEST_F(RigidBodyTest, ABodyBelowAnotherMovesOnItsOwn) {
    RigidBody& hips = AddBody({});
    SceneObject& leg = hips.object().AddChild("leg");
    leg.transform.SetLocalPosition({0, -3, 0});
    AddBox(leg, Double3::one);
    RigidBody& knee = leg.Add<RigidBody>();
    hips.SetVelocity({10, 0, 0});
    knee.SetVelocity({0, 0, 10});
    for (int i = 0; i < 50; ++i) Frame::Run(0.02);
    EXPECT_NEAR(Double3::Distance(hips.transform().position(), {10, 0, 0}), 0, 1e-9);
    // The hips moved 10 m along x by physics, and the leg, though their child, didn't follow; it
    // went its own 10 m along z.
    EXPECT_NEAR(Double3::Distance(knee.transform().position(), {0, -3, 10}), 0, 1e-9);
    hips.transform().SetPosition({110, 0, 0});  // carried there, it comes along
    Frame::Run(0.02);
    // A move by code does carry the child: 100 m along x, plus one step of its own, 10 * 0.02 =
    // 0.2 m along z.
    EXPECT_NEAR(Double3::Distance(knee.transform().position(), {100, -3, 10.2}), 0, 1e-9);
}

// Sixty pictures a second of fifty steps: unhelped, every sixth one would show no motion at all.
TEST_F(RigidBodyTest, IsSeenMovingEvenlyBetweenSteps) {
    RigidBody& ship = AddBody({});
    ship.SetVelocity({600, 0, 0});
    double before = 0;
    for (int i = 0; i < 60; ++i) {
        Frame::Run(1 / 60.0);
        // Adds the way covered since the last step. After the second picture one step has put the
        // ship at 12 m, and the remaining 0.0133 s at 600 m/s show it at 20.
        ship.ShowAhead(Clock::sinceStep);
        const double seen = ship.transform().position().x;
        EXPECT_NEAR(seen - before, 10, 1e-6);
        before = seen;
        // Puts the ship back to where the last step left it before the next frame runs.
        ship.ShowAhead(0);
    }
    EXPECT_NEAR(ship.transform().position().x, 600 - 600 * Clock::sinceStep, 1e-6);
    ship.transform().SetPosition({1, 2, 3});  // also when it has just been put somewhere else
    // Counted from the new place: 1 + 600 * 0.01 = 7.
    ship.ShowAhead(0.01);
    EXPECT_NEAR(Double3::Distance(ship.transform().position(), {7, 2, 3}), 0, 1e-9);
}
