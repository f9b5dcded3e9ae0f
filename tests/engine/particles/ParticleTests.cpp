// The promises of engine/particles/ParticleSystem.h.
#include "engine/particles/ParticleSystem.h"
#include "tests/engine/graphics/TestPicture.h"

namespace {
// Particles live 100 seconds here unless a test says otherwise, so they do not vanish by age
// during a count. The air is static and is put back for the next test.
class ParticleTest : public SceneTest {
protected:
    ParticleSystem& system = scene.Add("Smoke").Add<ParticleSystem>();
    ParticleTest() { system.lifetime = 100; }
    ~ParticleTest() override { ParticleSystem::air = {}; }
};
}

TEST_F(ParticleTest, ComeAtTheirRateInBurstsAndAtOnceUntilStopped) {
    // Time moves by the calls of Advance alone, which makes the counts exact.
    system.advancesItself = false;
    system.rate = 20;
    system.bursts = {{0, 5}, {0.55f, 7}};
    system.duration = 2;
    const auto after = [&](double seconds) {
        // 0.5 / 0.02 may come out just below 25; rounding keeps the last step from depending on
        // that.
        for (int i = 0; i < std::lround(seconds / 0.02); ++i) system.Advance(0.02);
        return int(system.particles().size());
    };
    system.Play();
    EXPECT_EQ(after(0.5), 5 + 10);
    // A whole second has passed: 20 by the rate, and both bursts, as the second came at 0.55.
    EXPECT_EQ(after(0.5), 5 + 7 + 20);
    // The rate ends with the duration, 2 s * 20 = 40, however long the time goes on.
    EXPECT_EQ(after(5), 12 + 40) << "the round is over";
    system.Emit(8);
    // 12 from bursts, 40 by the rate and the 8 emitted by hand after the end.
    EXPECT_EQ(after(1), 60) << "what flies lives on";
    system.Clear();
    EXPECT_TRUE(system.IsDone());
}

TEST_F(ParticleTest, ACopyEndsWithItsLastParticle) {
    system.bursts = {{0, 3}};
    system.duration = 0.2;
    system.lifetime = 1;
    system.whenDone = ParticleSystem::WhenDone::Destroy;
    system.Play();
    const Ref<SceneObject> object = system.object();
    // The emission is over after 0.2 s, but its particles live for 1 s, and the object has to stay
    // until the last is gone.
    RunFrames(54);
    EXPECT_TRUE(object);
    RunFrames(10);
    EXPECT_FALSE(object);
}

TEST_F(ParticleTest, FlyUnderGravityThroughAirAndReboundFromTheFloor) {
    system.advancesItself = false;
    // Starts one particle with the carrier's 300 m/s to the side and returns a copy of it, so the
    // next flight can clear the system.
    const auto fly = [&](ParticleAir air, double seconds) {
        ParticleSystem::air = air;
        system.Clear();
        system.carrier = {300, 0, 0};
        system.Emit(1);
        for (int i = 0; i < std::lround(seconds / 0.02); ++i) system.Advance(0.02);
        return system.particles().front();
    };
    const Double3 gravity(0, -10, 0);
    // Two seconds at 10 m/s² give 20 m/s downwards.
    EXPECT_NEAR(fly({0, gravity, {}}, 2).velocity.y, -20, 1e-9) << "in a vacuum everything falls";
    EXPECT_NEAR(fly({0.001, gravity, {}}, 2).velocity.y, 0, 1e-9) << "in air only what is told to";

    // Against the wind, too, smoke stops in the air, and never flies backwards.
    system.drag = 60;
    const Double3 wind(0, 0, 100);
    const Particle smoke = fly({0.001, {}, wind}, 4);
    EXPECT_LT((smoke.velocity - wind).magnitude(), 5);
    EXPECT_GT(smoke.velocity.x, 0);
    // With so strong a drag, a plain step of drag times time would overshoot the wind and swing
    // ever wider. The speed must settle at the wind's instead.
    system.drag = 1e6;
    EXPECT_LT((fly({0.001, {}, wind}, 0.1).velocity - wind).magnitude(), 1e-6);

    system.drag = 0;
    system.floor = {{0, -5, 0}, {0, 1, 0}};  // met with 10 m/s after a second
    const Particle dust = fly({0, gravity, {}}, 1.1);
    // It falls 5 m in the first second and meets the floor with 10 m/s. A fifth of that is left,
    // and gravity takes 1 m/s in the remaining 0.1 s, so about 1 m/s upwards; the tolerance is for
    // the steps of 0.02 s.
    EXPECT_NEAR(dust.velocity.y, 0.2 * 10 - 1, 0.5);
    EXPECT_GT(dust.position.y, -5);
}

TEST_F(ParticleTest, AFastOneLaysAnEvenTrailThatStaysWhenItIsGone) {
    SceneObject& ship = scene.Add("Ship");
    system.advancesItself = false;
    system.Follow(ship);
    // 70 * 0.02 = 1.4 a step, so some steps bring one particle and others two.
    system.rate = 70;  // not as many in each step
    system.size = 1;
    ParticleSystem::air = {0.001, {}, {}};
    system.Play();
    for (int step = 1; step <= 50; ++step) {
        ship.transform.SetPosition({0, 20.0 * step, 0});  // 1,000 m/s
        system.Advance(0.02);
    }
    std::vector<double> heights;
    for (const Particle& one : system.particles()) heights.push_back(one.position.y);
    std::ranges::sort(heights);
    ASSERT_EQ(heights.size(), 70u);
    // The ship moves 20 m a step. Particles born just where it stands would lie in heaps 20 m
    // apart; spread along its way they are 1000 / 70, about 14.3 m, apart.
    for (std::size_t i = 1; i < heights.size(); ++i) EXPECT_NEAR(heights[i] - heights[i - 1], 1000 / 70.0, 3) << i;

    ship.DestroyNow();
    system.Advance(0.02);
    // Another 1.4 would have been due in this step, but with the ship gone none are added, and the
    // old ones stay.
    EXPECT_EQ(system.particles().size(), 70u);
    EXPECT_FALSE(system.IsPlaying());
}

TEST_F(ParticleTest, ShiftsAndTurnsOfTheOriginLeaveEachWhereItWas) {
    system.speed = {10, 50};
    system.Emit(100);
    RunFrames(10);
    // A copy, because MoveAll changes the particles themselves. It must also keep their order, as
    // the loop compares by index.
    const std::vector<Particle> before = system.particles();
    const Rotation turn = AngleAxis(77, {0, 1, 0});
    const Double3 shift(-2000, 1000, 5000), speed(100, 0, 3), spin(0, 3e-4, 0);
    ParticleSystem::MoveAll(shift, turn, speed, spin);
    for (std::size_t i = 0; i < before.size(); ++i) {
        const Particle& now = system.particles()[i];
        // Places are turned first and shifted after, so going back takes the shift off before
        // turning.
        EXPECT_LT((Inverse(turn) * (now.position - shift) - before[i].position).magnitude(), 1e-6);
        // The spin adds speed in proportion to the new distance from the origin: 3e-4 at 5000 m
        // makes 1.5 m/s.
        const Double3 gained = speed + Double3::Cross(spin, now.position);
        EXPECT_LT((now.velocity - gained - turn * before[i].velocity).magnitude(), 1e-9);
    }
}

TEST_F(ParticleTest, TooManyLoseTheOldest) {
    system.Emit(400);
    // These frames make the first 400 older than those that follow.
    RunFrames(2);
    ParticleSystem& other = scene.Add("Sparks").Add<ParticleSystem>();
    other.lifetime = 100;
    other.Emit(300);
    ParticleSystem::ForgetOldest(600);
    // The limit counts the systems together: of 700, 100 must go, and they come from the older
    // ones here.
    EXPECT_EQ(system.particles().size(), 300u);
    EXPECT_EQ(other.particles().size(), 300u);
}

namespace {
// Draws single large particles in the middle of the picture on black, so that one pixel tells
// which of them shows.
class ParticlePictureTest : public PictureTest {
protected:
    ParticlePictureTest() {
        camera.showsDepth = true;
        camera.background = {0, 0, 0, 1};
    }
    ParticleSystem& Add(Double3 place, Vector3 colour, float glow) {
        SceneObject& object = scene.Add("Particle");
        object.transform.SetPosition(place);
        ParticleSystem& system = object.Add<ParticleSystem>();
        system.lifetime = 100;
        system.size = 4;
        system.look.moments = {{0, colour, 1, glow}};
        system.Emit(1);
        return system;
    }
    glm::vec4 Middle() {
        // Gives what was just added a frame before its pixel is read.
        RunFrames(1);
        return PixelAt(32, 32);
    }
};
}

TEST_F(ParticlePictureTest, NearOnesHideFarOnesAndSolidThingsHideBoth) {
    Add({0, 0, 20}, {1, 0, 0}, 3);
    EXPECT_GT(Middle().x, 0.4);
    Add({0, 0, 10}, {0, 1, 0}, 3);
    const glm::vec4 both = Middle();
    // Green is at 10 and red at 20, so the nearer one must outweigh the other.
    EXPECT_GT(both.y, both.x);
    AddBox({0, 0, 5});
    // The box stands before both. The green glows with 3, so a low value here means that it no
    // longer shines through.
    EXPECT_LT(Middle().y, 0.9);
}
