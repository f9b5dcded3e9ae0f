// The promises of game/ships/effects/flames/FlameParticle.h.
#include "game/ships/effects/flames/FlameParticle.h"
#include "tests/engine/TestScene.h"

namespace {
// Provides a trail bound to a particle system in the test scene. The tests call Apply directly and
// read the result from the system, so no frame has to run.
class FlameParticleTest : public SceneTest {
protected:
    ParticleSystem& system = scene.Add("Trail").Add<ParticleSystem>();
    FlameParticle trail;
    FlameParticleTest() { trail.particle = system; }
};
}

TEST_F(FlameParticleTest, FollowThrottleAndThinness) {
    using enum FlameEffectType;
    // The expected values rise evenly with throttle: the speed scale fits 0.6 + 0.6 * throttle,
    // which gives 0.72 at 0.2, 0.9 at 0.5 and 1.2 at 1. The cone depends on thinness instead, 3 at
    // sea level and 16.5 half way up.
    const struct {
        const char* name;
        float throttle, vacuum;
        int engines;
        FlameEffectType type;
        float rate, size, speedScale, shortest, longest, cone;
    } cases[] = {
        {"half throttle at sea level", 0.5f, 0, 1, EngineEffect, 6, 4.59f, 0.9f, 0.375f, 3.375f, 3},
        {"full throttle, half way up", 1, 0.5f, 1, EngineEffect, 5, 6.12f, 1.2f, 0.5f, 4.5f, 16.5f},
        {"too little for smoke", 0.2f, 0, 1, EngineEffect, 0, 3.672f, 0.72f, 0.3f, 2.7f, 3},
        {"a great cluster", 1, 0, 100, ClusterEffect, 10, 30, 1.2f, 0.25f, 24, 3},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        trail.Apply(one.throttle, one.vacuum, one.engines, one.type, 0);
        EXPECT_FLOAT_EQ(system.rate, one.rate);
        EXPECT_FLOAT_EQ(system.size.to, one.size);
        EXPECT_FLOAT_EQ(trail.speedScale, one.speedScale);
        EXPECT_FLOAT_EQ(system.lifetime.from, one.shortest);
        EXPECT_FLOAT_EQ(system.lifetime.to, one.longest);
        EXPECT_FLOAT_EQ(system.source.angle, one.cone);
    }
}

TEST_F(FlameParticleTest, HalvesGoToTheEvenNumber) {
    trail.minRateOverTime = 0;
    // 2.5 is the telling case: rounding halves upwards would give 3 instead of 2, while 3.5
    // becomes 4 either way.
    for (const auto& [most, rounded] : {std::pair(2.5f, 2.0f), {3.5f, 4.0f}}) {
        trail.maxRateOverTime = most;
        trail.Apply(1, 0, 1, FlameEffectType::EngineEffect, 0);
        EXPECT_EQ(system.rate, rounded);
    }
}

TEST_F(FlameParticleTest, ThinAirEndsTheSmokeAndLeavesTheRest) {
    trail.Apply(1, 0, 1, FlameEffectType::EngineEffect, 0);
    const float size = system.size.to;
    // Half the throttle would normally shrink the size, so an unchanged size shows that only the
    // rate was touched.
    trail.Apply(0.5f, 0.7f, 1, FlameEffectType::EngineEffect, 0);
    EXPECT_FALSE(trail.isParticleVisible);
    EXPECT_EQ(system.rate, 0);
    EXPECT_EQ(system.size.to, size);
}

TEST_F(FlameParticleTest, OfManyEnginesEachSmokesLess) {
    trail.Apply(1, 0, 50, FlameEffectType::EngineEffect, 0);
    EXPECT_EQ(system.rate, 1);  // 12.5 / 50 in 2.5 s, at least one
    // The minimum of one holds only while there is smoke at all; at this low throttle the rate
    // drops to 0.
    trail.Apply(0.2f, 0, 50, FlameEffectType::EngineEffect, 0);
    EXPECT_EQ(system.rate, 0);
    trail.overrideYPivotThrottleME = true;
    trail.Apply(1, 0, 1, FlameEffectType::EngineEffect, 0);
    EXPECT_EQ(trail.height, 0);
    // A trail without a particle system must report it with an exception.
    trail.particle = nullptr;
    EXPECT_THROW(trail.Apply(1, 0, 1, FlameEffectType::EngineEffect, 0), std::runtime_error);
}
