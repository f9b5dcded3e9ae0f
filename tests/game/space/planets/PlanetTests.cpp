/*
 * Checks the planet's changes between its turning ground and space, and what depends on height:
 * air, terrain, sea and clouds. The tests change fields of a small test planet; those about
 * turning then call DirectInitialize before asking anything. Where possible the expected numbers
 * come from plain geometry or a formula written out here, not from the planet's own answers.
 */
#include "game/space/planets/Planet.h"

#include <gtest/gtest.h>

#include "game/space/planets/FlownSpeed.h"
#include "tests/game/space/planets/TestSystem.h"

namespace {
void ExpectNear(const Double3& a, const Double3& b, double error) {
    EXPECT_LT(Double3::Distance(a, b), error) << a.ToString() << " is not " << b.ToString();
}
}

TEST(Planet, TurnsOnceADay) {
    TestSystem system;
    Planet& home = system.home;
    home.dayLength = 1000;
    // Comes after the new day length, so that the planet is set up with it.
    system.planetarium.DirectInitialize();
    ExpectNear(home.SurfaceToSpace_Pos({1, 0, 0}, 0), {1, 0, 0}, 1e-12);
    // 250 of 1000 seconds is a quarter turn, which takes +x to +z.
    ExpectNear(home.SurfaceToSpace_Pos({1, 0, 0}, 250), {0, 0, 1}, 1e-12);
    // 2π · 320 km / 1000 s
    ExpectNear(home.SurfaceToSpace_Vel({}, {320e3, 0, 0}, 0), {0, 0, 2010.619}, 0.001);
}

TEST(Planet, ChangesFramesAndBackWithoutLoss) {
    TestSystem system;
    Planet& home = system.home;
    home.axialTilt_Degrees = 23;
    home.rightAscension_Degrees = 40;
    system.planetarium.DirectInitialize();
    const Location ground{12345, &home, true, {1e5, 2e5, -3e5}, {10, -20, 30}};
    const Location space = ground.ToTargetRelative(false);
    ExpectNear(space.ToTargetRelative(true).pos, ground.pos, 1e-8);
    ExpectNear(space.ToTargetRelative(true).vel, ground.vel, 1e-10);

    // Speed in space is how the place in space changes.
    const auto placeAfter = [&](double seconds) {
        // Moves with the craft's speed over the ground and turns with the planet, so both parts
        // are in the result.
        return home.SurfaceToSpace_Pos(ground.pos + ground.vel * seconds, ground.time + seconds);
    };
    // The change from 0.01 s before to 0.01 s after, over 0.02 s. Looking both ways cancels the
    // bend of the path to first order.
    ExpectNear(space.vel, (placeAfter(0.01) - placeAfter(-0.01)) / 0.02, 1e-3);

    const Double3 turned = home.ToTargetRelative_Rotation(true, false, {10, 20, 30}, 500);
    // Different angles can describe the same attitude, so the directions they give to `up` are
    // compared. A place is only turned about the centre, which lets the position function turn a
    // direction as well.
    ExpectNear(FromEuler(turned) * Double3::up, home.SurfaceToSpace_Pos(FromEuler({10, 20, 30}) * Double3::up, 500),
               1e-9);
}

// A rocket that climbs straight up over turning ground. A jump of what its pilot holds would throw it over in thick
// air.
TEST(Planet, AClimbPassesEvenlyFromItsGroundToTheStars) {
    TestSystem system;
    Planet& home = system.home;
    home.dayLength = 20e3;
    system.planetarium.DirectInitialize();
    const auto flown = [&](double height, bool overGround) {
        const Location climb{5000, &home, true, {0, 0, -home.radius - height}, {0, 0, -270}};
        const Location told = AsFlown(climb.ToTargetRelative(overGround));
        EXPECT_EQ(told.surfaceRelative, overGround);
        // Turns the speed into the ground's axes as if it were a place, so that the ground's own
        // motion is not taken off. What is left sideways is the part of that motion which AsFlown
        // has let in.
        return home.ToTargetRelative_Pos(overGround, true, told.vel, told.time);
    };
    const struct {
        // The share grows evenly from 5 to 7 km: at 5500 m it is 500 / 2000 = 0.25.
        double height, share;
    } cases[] = {{100, 0}, {5000, 0}, {5500, 0.25}, {6000, 0.5}, {7000, 1}, {60e3, 1}};
    for (const auto& [height, share] : cases)
        for (const bool overGround : {true, false}) {
            SCOPED_TRACE(height);
            // At 6 km this is 2π / 20,000 s · 326 km = 102.4 m/s, and half of it, 51.2, is
            // expected sideways.
            const double groundSpeed = 2 * pi / 20e3 * (home.radius + height);
            const Double3 velocity = flown(height, overGround);
            // The climb points away from the centre, at right angles to the turning, so no blend
            // may change it.
            EXPECT_NEAR(velocity.z, -270, 1e-6);
            EXPECT_NEAR(std::hypot(velocity.x, velocity.y), groundSpeed * share, 1e-6);
        }
}

TEST(Planet, HasThinnerAirHigherUpAndNoneOnTop) {
    TestSystem system;
    Planet& home = system.home;
    const auto density = [&](double height) { return home.GetAirDensity({0, home.radius + height, 0}); };
    // Without an atmosphere there is no air even on the ground.
    EXPECT_EQ(density(0), 0);
    home.hasAtmosphere = true;  // 20 km, 1 kg/m³, curve 8
    // Taking off exp(-8) brings the curve to exactly 0 at the top, instead of ending in a small
    // jump. Halfway up, at 10 of 20 km, the exponent is -8 / 2 = -4.
    EXPECT_NEAR(density(0), 0.001 * (1 - std::exp(-8)), 1e-9);
    EXPECT_NEAR(density(10e3), 0.001 * (std::exp(-4) - std::exp(-8)), 1e-9);
    EXPECT_EQ(density(20e3), 0);
    // Just above the top the bare formula would fall below 0, so the air has to be cut off there.
    EXPECT_EQ(density(20'001), 0);
}

TEST(Planet, KnowsHowHighAVesselIsOverGroundAndSea) {
    // Ground of the same height everywhere, so that the direction asked for does not matter.
    struct Ground : HeightSource {
        double height;
        explicit Ground(double height) : height(height) {}
        double GetTerrainHeight(const Double3&) const override { return height; }
    };
    TestSystem system;
    Planet& home = system.home;
    home.hasTerrain = home.hasOceans = true;
    const Location vessel{0, &home, true, {0, 0, -home.radius - 500}, {}};
    EXPECT_EQ(vessel.GetHeightAboveTerrain(), 500);  // nobody has loaded the ground
    home.resourceLoadState = LoadingState::Loaded;
    home.heightGenerator = std::make_unique<Ground>(120);
    // 500 m above the radius less 120 m of hill.
    EXPECT_EQ(vessel.GetHeightAboveTerrain(), 380);
    home.heightGenerator = std::make_unique<Ground>(-50);
    // The sea covers ground that lies 50 m below it, so height counts from the water. Once the
    // oceans are gone, the same ground gives 500 + 50 = 550.
    EXPECT_EQ(vessel.GetHeightAboveTerrain(), 500);
    home.hasOceans = false;
    EXPECT_EQ(vessel.GetHeightAboveTerrain(), 550);
}

TEST(CloudCover, ChangesEvenlyBetweenItsHeights) {
    const std::vector<CloudCoverByHeight> entries = {{0, 1}, {1000, 3}};
    // Between the entries the offset runs in a straight line: 1 + 2 · 250 / 1000 = 1.5. Below the
    // first and above the last it stays as it is there.
    const struct { double height, offset; } cases[] = {{-100, 1}, {250, 1.5}, {1000, 3}, {2000, 3}};
    for (const auto& [height, offset] : cases)
        EXPECT_FLOAT_EQ(CloudCoverByHeight::Evaluate(height, entries).cloudCoverOffset, float(offset)) << height;
}
