/*
 * Checks how the game clock speeds up, and above all where it must stop by itself: before the way
 * leads too low, at a moon, or at a time asked for. Each test places a craft through the fixture,
 * sets a speed or a target, and then advances frames until the clock falls back to real physics or
 * the frames run out. The craft's own trajectory then tells whether the clock stopped at the right
 * point. Clock, planet and craft all belong to one TestFlight, so a change to one is seen by the
 * others.
 */
#include <gtest/gtest.h>

#include "engine/frame/Clock.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/time/TimewarpTo.h"
#include "tests/game/space/orbits/TestFlight.h"

namespace {
constexpr double notice = 60;  // seconds to get ready for the air

class TimewarpTest : public testing::Test {
protected:
    // Must stay the first member: the references below are bound to its parts.
    TestFlight flight;
    Planet& home = flight.home;
    TimewarpManager& clock = flight.clock;
    TimewarpTo& warpTo = flight.warpTo;

    // In `direction` from the planet's centre at this height, turning round it
    void PutInOrbit(double lowest, double highest, bool atTheTop = false) {
        const double low = home.radius + lowest, high = home.radius + highest, at = atTheTop ? high : low;
        // The vis-viva equation, with home.mass in the place of GM and (low + high) / 2 as the
        // half axis. For a circle it shrinks to sqrt(mass / radius). The velocity is at right
        // angles to the position, as it must be at the lowest and highest points.
        const double speed = std::sqrt(home.mass * (2 / at - 2 / (low + high)));
        flight.craft.Move({clock.worldTime, &home, false, {at, 0, 0}, {0, 0, speed}});
    }
    // Does nothing while realtimePhysics is on, so a warp has to be under way before the call. The
    // frame length stays set afterwards.
    void RunFrames(int most, double seconds = 1 / 60.0) {
        Clock::frameStep = seconds;
        for (int i = 0; i < most && !clock.realtimePhysics; ++i) clock.AdvanceTime();
    }
};
}

TEST_F(TimewarpTest, ClimbsTheLadder) {
    PutInOrbit(100e3, 100e3);
    for (const double speed : {5, 25, 100, 500, 2500, 10'000, 50'000}) {
        clock.AccelerateTime();
        EXPECT_EQ(clock.timewarpSpeed, speed);
        EXPECT_FALSE(clock.realtimePhysics);
    }
    clock.Load(0, 2);
    clock.AccelerateTime();
    EXPECT_EQ(clock.timewarpSpeed, 25);
    clock.DecelerateTime();
    clock.DecelerateTime();
    EXPECT_EQ(clock.timewarpSpeed, 1);
}

TEST_F(TimewarpTest, KeepsRealPhysicsWhileEnginesBurn) {
    PutInOrbit(100e3, 100e3);
    flight.craft.burning = true;
    // The third try is refused: the speed stays at 3 and the message appears.
    for (const double speed : {2, 3, 3}) {
        clock.AccelerateTime();
        EXPECT_EQ(clock.timewarpSpeed, speed);
        EXPECT_TRUE(clock.realtimePhysics);
    }
    EXPECT_EQ(flight.message, "Cannot timewarp faster than 3x with engines on");
}

TEST_F(TimewarpTest, StopsAMinuteBeforeTheWayLeadsTooLowAndThere) {
    home.timewarpHeight_Ascend = home.timewarpHeight_Descend = 20e3;
    const struct {
        const char* name;
        double lowest, highest;
        bool stops;
    } cases[] = {{"grazes the air", 10e3, 500e3, true}, {"stays above it", 20.1e3, 500e3, false}};
    for (const auto& [name, lowest, highest, stops] : cases)
        for (const int index : {3, 5, 8, 10}) {
            SCOPED_TRACE(testing::Message() << name << " at index " << index);
            // The time is loaded first because PutInOrbit stamps the craft's location with it.
            clock.Load(1000, index);
            PutInOrbit(lowest, highest, true);
            // The first warp ends 60 s before the limit. Started again from there, the second ends
            // at the limit itself, and the third gets no farther.
            for (const double ahead : {notice, 0., 0.}) {  // and nobody slips through at the next try
                // Enough frames for about 1667 s of game time at whatever speed: at 5x, 20000
                // frames of 5/60 s each, and 100 more to spare.
                RunFrames(100'000 / int(clock.timewarpSpeed) + 100);
                EXPECT_EQ(clock.realtimePhysics, stops);
                if (!stops) break;
                const Location limit = flight.craft.GetTrajectory().GetLocation(clock.worldTime + ahead);
                EXPECT_NEAR(limit.Height(), 20e3, 0.01);
                // Position and velocity point against each other, so the limit is met on the way
                // down.
                EXPECT_LT(Double3::Dot(limit.pos, limit.vel), 0);
                EXPECT_EQ(flight.message, "Cannot timewarp below 20km");
                clock.Load(clock.worldTime, index);
            }
        }
}

TEST_F(TimewarpTest, NeverPassesThroughTheMoonAtTopSpeed) {
    Planet& moon = flight.moon;
    // Two hours before it falls onto the moon
    Location fall = moon.orbit.GetLocation(0);
    // Ahead of the moon on its own path, outside its sphere of influence and at a fifth of its
    // speed, so the moon catches up with the craft.
    fall.pos += fall.vel.normalized() * (moon.SOI + 2e6);
    fall.vel = fall.vel * 0.2;
    flight.craft.Move(fall);
    ASSERT_EQ(flight.craft.GetTrajectory().orbits.size(), 2u);
    clock.Load(0, 10);
    RunFrames(2, 0.1);  // the second is longer than the whole way
    ASSERT_TRUE(clock.realtimePhysics);
    Trajectory way = flight.craft.GetTrajectory();
    const double limit = clock.worldTime + notice;
    way.CheckConicEnd(limit);
    const Location end = way.GetLocation(limit);
    EXPECT_EQ(end.planet, &moon);
    EXPECT_NEAR(end.Height(), moon.timewarpHeight_Descend, 0.01);
}

TEST_F(TimewarpTest, EndsExactlyAtTheTimeAskedFor) {
    PutInOrbit(100e3, 100e3);
    for (const double seconds : {1.0, 77.7, 5e3, 1e6}) {
        const double target = clock.worldTime + seconds;
        ASSERT_TRUE(warpTo.TimewarpToTime(target, false, 1));
        RunFrames(2000);
        // Compared to the last bit: the clock has to land on the target, not on a sum of frame
        // steps near it.
        EXPECT_EQ(clock.worldTime, target);
        EXPECT_EQ(clock.timewarpSpeed, 1);
        EXPECT_FALSE(warpTo.warp);
    }
    // A target less than a second ahead is refused, while the 1.0 above is still accepted.
    EXPECT_FALSE(warpTo.TimewarpToTime(clock.worldTime + 0.9, false, 1));
}

TEST_F(TimewarpTest, TakesTheEarlierOfTwoReasonsToStop) {
    home.timewarpHeight_Descend = 20e3;
    for (const bool targetFirst : {false, true}) {
        clock.Load(0, 0);
        PutInOrbit(10e3, 500e3, true);
        const double low = flight.craft.GetTrajectory().GetTimewarpStop(0, 1e5)->time - notice;
        ASSERT_TRUE(warpTo.TimewarpToTime(targetFirst ? low - 1 : low + 1, false, 1));
        // Each frame is 1000 s long and would overshoot both times, which lie one second apart, so
        // the clock has to be cut to the earlier one.
        RunFrames(2, 1000);
        EXPECT_DOUBLE_EQ(clock.worldTime, targetFirst ? low - 1 : low);
    }
}

TEST_F(TimewarpTest, AsksBeforeItWarpsToTheMorning) {
    home.timewarpHeight_Ascend = 20e3;
    // 5 km up and rising, so the limit for the ascent is the one that counts.
    flight.craft.Move({0, &home, false, {0, 0, -home.radius - 5e3}, {0, 0, -100}});
    clock.TimewarpToMorning();
    EXPECT_FALSE(warpTo.warp);
    EXPECT_EQ(flight.message, "Cannot timewarp below 20km");
    // Only 10 m up, yet allowed: the third field is set and there is no velocity, unlike above.
    flight.craft.Move({0, &home, true, {0, 0, -home.radius - 10}, {}});
    clock.TimewarpToMorning();
    EXPECT_TRUE(warpTo.warp);
}
