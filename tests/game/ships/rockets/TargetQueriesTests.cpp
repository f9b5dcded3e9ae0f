/*
 * Checks which docking port is picked, first when a ship approaches a rocket and then when a ship
 * chooses among its own ports. Both tests put a rocket together by hand, finish it and ask with
 * plain points, so the expected port follows from geometry and, in the first test, from the clock.
 */
#include "game/ships/rockets/TargetQueries.h"

#include "game/ships/parts/gear/DockingPort.h"
#include "tests/game/ships/parts/TestRocket.h"

using DockingQueriesTest = SceneTest;

TEST_F(DockingQueriesTest, APortIsChosenFromInFrontOfIt) {
    TestRocket rocket(scene);
    DockingPort& port = rocket.Add("port").object().Add<DockingPort>();
    rocket.Finish();
    const struct {
        double distance, degreesOffAxis;
        bool isChosen;
    } cases[] = {{0, 0, true},    {4, 110, true}, {4, 125, false}, {30, 29, true},
                 {30, 31, false}, {50, 0, true},  {50.1, 0, false}};
    EXPECT_FALSE(DockingQueries::GetBestDockingPort(rocket.rocket, {})) << "it has just come free";
    Clock::unscaledTime += 6;
    for (const auto& [distance, angle, isChosen] : cases) {
        // The offset starts along the port's up axis and is tipped by the angle. At 4 m a tilt of
        // 110 degrees still passes, while at 30 m even 31 degrees is too much: the closer the
        // ship, the wider the cone.
        const Double3 ship = AngleAxis(angle, Double3::right) * Double3::up * distance;
        EXPECT_EQ(DockingQueries::GetBestDockingPort(rocket.rocket, ship), isChosen ? &port : nullptr)
            << distance << " m, " << angle << " degrees";
    }
}

TEST_F(DockingQueriesTest, AShipDocksWithItsFreePortThatFacesTheTarget) {
    TestRocket rocket(scene);
    Part &nose = rocket.Add("nose"), &side = rocket.Add("side");
    // This port's up axis now points right, so {9, 1, 0} is about 6 degrees off it and 84 degrees
    // off the nose.
    side.transform().SetRotation(FromTo(Double3::up, Double3::right));
    DockingPort &first = nose.object().Add<DockingPort>(), &second = side.object().Add<DockingPort>();
    rocket.Finish();
    const auto facing = [&](const std::optional<Double3>& target) {
        return DockingQueries::GetFreeDockingPort(rocket.rocket, target);
    };
    EXPECT_EQ(facing({{1, 9, 0}}), &first);
    EXPECT_EQ(facing({{9, 1, 0}}), &second);
    EXPECT_EQ(facing({}), &first);
}
