// The way to the Moon as a player finds it, by pointer and a few keys: MoonPlan.drive and MoonFlight.drive.
#include <gtest/gtest.h>

#include "tests/game/screens/app/DrivenRun.h"

TEST(MoonFlight, APlanMadeOnTheMapIsThereTheNextDayAndLeadsToTheMoon) {
    // Both runs are given this one folder, so the second starts from what the first has written
    // there; that is how the plan reaches the next day.
    const auto data = DrivenRun::Folder("moon");
    const std::string options = "--scene Game --platform Mobile --size 1280x720";
    const Json toMoon = {"Earth", "Moon"}, aroundEarth = {"Earth"};

    const DrivenRun planning = DrivenRun::Play(DrivenRun::Read("game/screens/map/MoonPlan.drive"), data, options);
    ASSERT_EQ(planning.exitCode, 0);
    // Asserted, not just expected, because the references below index straight into the list, in
    // the order the script asks for states.
    ASSERT_EQ(planning.states.size(), 6u);
    const Json &before = planning.states[0], &planned = planning.states[1], &oneTurnMore = planning.states[2],
               &oneTurnLess = planning.states[3], &dragged = planning.states[4], &draggedBack = planning.states[5];
    EXPECT_EQ(before["fuel"], 1);
    EXPECT_EQ(before["window"], "UpcomingTransferWindow");
    EXPECT_EQ(before["way"], aroundEarth);
    EXPECT_NEAR(planned["nodes"][0]["planned"], 680, 15);
    EXPECT_EQ(planned["way"], toMoon);
    EXPECT_TRUE(before.contains("closestApproach"));
    EXPECT_FALSE(planned.contains("closestApproach")) << "it is there";
    // Only the difference is checked, since nothing here fixes the planned time itself: one turn
    // more has to move the burn 1296 s later, within 2, and taking that turn back has to restore
    // the nodes exactly.
    EXPECT_NEAR(oneTurnMore["nodes"][0]["time"].get<double>() - planned["nodes"][0]["time"].get<double>(), 1296, 2);
    EXPECT_EQ(oneTurnLess["nodes"], planned["nodes"]);
    EXPECT_EQ(dragged["way"], aroundEarth);
    EXPECT_EQ(draggedBack["way"], toMoon);

    const DrivenRun flight = DrivenRun::Play(DrivenRun::Read("game/screens/map/MoonFlight.drive"), data, options);
    ASSERT_EQ(flight.exitCode, 0);
    ASSERT_EQ(flight.states.size(), 5u);
    const Json &tomorrow = flight.states[0], &burnt = flight.states[1], &completed = flight.states[2],
               &nearMoon = flight.states[3], &arrived = flight.states[4];
    // Compared with the last state of the planning run, the one in force when it ended.
    for (const char* same : {"target", "map", "way"}) EXPECT_EQ(tomorrow[same], draggedBack[same]) << same;
    EXPECT_NEAR(tomorrow["nodes"][0]["time"], draggedBack["nodes"][0]["time"], 0.1);
    EXPECT_EQ(tomorrow["nodes"][0]["planned"], draggedBack["nodes"][0]["planned"]);
    EXPECT_LT(burnt["nodes"][0]["remaining"], 1.5);
    // With no node left, the way to the Moon has to come from the flown burn alone, though up to
    // 1.5 of about 680 may have stayed unburnt.
    EXPECT_TRUE(completed["nodes"].empty());
    EXPECT_EQ(completed["way"], toMoon);
    EXPECT_EQ(nearMoon["planet"], "Earth");
    EXPECT_EQ(arrived["planet"], "Moon");
    EXPECT_FALSE(arrived.contains("target")) << "who is there needs none";
    std::filesystem::remove_all(data);
}
