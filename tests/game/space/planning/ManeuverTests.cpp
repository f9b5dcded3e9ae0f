/*
 * Plans burns for a craft in orbit, then changes, flies, misses, saves or removes them, and checks
 * what becomes of their times, delta-v and links. The fixture's craft starts each of its tests on
 * the same closed orbit. Add hangs nodes on the craft's way or on a parent's output orbit, and
 * Push carries craft and clock on together. What is left of a burn depends on where the craft is,
 * so the craft is moved first and the plan refreshed afterwards.
 */
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

#include "game/space/planning/ManeuverSave.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "tests/game/space/orbits/TestFlight.h"

namespace {
class ManeuverTest : public testing::Test {
protected:
    TestFlight flight;
    // Both references reach into flight, so flight has to be declared before them: members are
    // initialised in the order of their declaration.
    TestCraft& craft = flight.craft;
    Maneuvers& plan = craft.plan;

    void SetUp() override { craft.Move({0, &flight.home, false, {500e3, 0, 0}, {0, 0, 1400}}); }
    const Orbit& CraftOrbit() { return craft.way.orbits.front(); }
    // Without a parent the node hangs on the craft's own way; otherwise orbit has to be the output
    // orbit of that parent. The plan owns the node, so the returned reference ends when the node
    // is taken out.
    ManeuverNode& Add(const Orbit& orbit, double time, ManeuverNode* parent, LocalDeltaV deltaV) {
        ManeuverNode& node = plan.InsertNode(orbit, time, parent);
        node.SetLocalDeltaV(deltaV);
        return node;
    }
    // Speeds the craft up along its flight. The place is read from the old way before Move changes
    // it, and the refresh comes last so that it meets the new way and the new time. A speed of 0
    // just lets time pass.
    void Push(double speed, double time) {
        Location now = craft.way.GetLocation(time);
        now.vel += now.vel.normalized() * speed;
        craft.Move(now);
        flight.clock.worldTime = time;
        Maneuvers::RefreshNextOfPlayer();
    }
};
}

TEST_F(ManeuverTest, CarriesAChangeThroughTheWholePlan) {
    ManeuverNode& first = Add(CraftOrbit(), 1000, nullptr, {50, 0, 0});
    ManeuverNode& second = Add(*first.cachedBurn.GetOutputOrbit(), 2000, &first, {0, 20, 0});
    // The way drawn after a burn ends where the next burn begins.
    EXPECT_DOUBLE_EQ(first.cachedBurn.drawnTrajectory.orbits.back().orbitEndTime, 2000);

    first.SetLocalDeltaV({100, 0, 0});
    // Taken after the change to 100 m/s, so it shows whether the second burn was worked out again
    // from the first one's new way.
    const Double3 before = second.cachedBurn.locationBefore.vel;
    EXPECT_LT(Double3::Distance(before, first.GetTrajectory().GetLocation(2000).vel), 1e-9);
    EXPECT_NEAR((second.cachedBurn.locationAfter.vel - before).magnitude(), 20, 1e-5);
    second.SetTime(2300);
    EXPECT_DOUBLE_EQ(first.cachedBurn.drawnTrajectory.orbits.back().orbitEndTime, 2300);
}

TEST_F(ManeuverTest, DraggingANodeMovesTheFollowingByTheSameTime) {
    const double turn = CraftOrbit().period;
    ManeuverNode& first = Add(CraftOrbit(), 1000, nullptr, {});
    // A skip puts the burn off by one period, so two of them make 1000 s into 1000 s plus two
    // turns.
    first.SetSkips(2);
    EXPECT_DOUBLE_EQ(first.Time(), 1000 + 2 * turn);
    ManeuverNode& second = Add(*first.cachedBurn.GetOutputOrbit(), first.Time() + 500, &first, {});
    // The drag moves the passage from 1000 to 1030 s and keeps both skips. The second node has to
    // follow, still 500 s behind.
    first.SetTime(first.Time() + 30);
    EXPECT_NEAR(first.Time(), 1030 + 2 * turn, 1e-6);
    EXPECT_NEAR(second.Time(), first.Time() + 500, 1e-6);
    EXPECT_EQ(first.Skips(), 2);
}

TEST_F(ManeuverTest, BurnsKeepTheirOrderWhenTurnsTakeLonger) {
    ManeuverNode& first = Add(CraftOrbit(), 1000, nullptr, {20, 0, 0});
    ManeuverNode& second = Add(*first.cachedBurn.GetOutputOrbit(), 1500, &first, {20, 0, 0});
    second.SetSkips(2);
    ManeuverNode& third = Add(*second.cachedBurn.GetOutputOrbit(), second.Time() + 300, &second, {20, 0, 0});
    // A stronger burn makes the turns after it longer, and the second node waits for two of them.
    // If each grew by more than 150 s, a third node left at its old time would come before the
    // second, so its distance of 300 s is kept instead.
    first.SetLocalDeltaV({250, 0, 0});
    EXPECT_NEAR(third.Time(), second.Time() + 300, 1e-3);
}

TEST_F(ManeuverTest, SkipsOnlyWhereTheWayComesRoundAgain) {
    ManeuverNode& node = Add(CraftOrbit(), 1000, nullptr, {});
    EXPECT_FALSE(node.CanDecrementSkips(0));
    node.IncrementSkips(0);
    EXPECT_TRUE(node.CanDecrementSkips(0));
    EXPECT_FALSE(node.CanDecrementSkips(1000));  // that passage is over
    node.DecrementSkips(0);
    EXPECT_EQ(node.Skips(), 0);

    // At this speed the way doesn't come round again, so there is no next passage to skip to, and
    // the node stays at 100 s although the time given is already 5000.
    craft.Move({0, &flight.home, false, {500e3, 0, 0}, {0, 0, 3000}});
    ManeuverNode& leaving = Add(CraftOrbit(), 100, nullptr, {});
    leaving.IncrementSkips(5000);
    EXPECT_DOUBLE_EQ(leaving.Time(), 100);
}

TEST_F(ManeuverTest, BurnsHalfBeforeAndHalfAfterTheMoment) {
    craft.acceleration = 5;
    // 100 m/s at 5 m/s² take 20 s, which is 10 s on either side of 1000. The acceleration is read
    // when the times are asked for, so the same burn can be used again below.
    const Burn burn = Burn::Create(CraftOrbit(), 1000, {100, 0, 0});
    EXPECT_DOUBLE_EQ(burn.GetBurnStartEnd().start, 990);
    EXPECT_DOUBLE_EQ(burn.GetBurnStartEnd().end, 1010);
    // Without thrust the length would be a division by zero; the burn then starts at its moment.
    craft.acceleration = 0;
    EXPECT_DOUBLE_EQ(burn.GetBurnStartEnd().start, 1000);
}

TEST_F(ManeuverTest, LeavesNothingToFlyOnceFlown) {
    ManeuverNode& node = Add(CraftOrbit(), 1000, nullptr, {40, 30, 0});
    EXPECT_EQ(node.cachedBurn.GetRemainingDeltaVText(), "50.0m/s DeltaV");
    const Burn& burn = node.cachedBurn;
    flight.clock.worldTime = 1000;
    Location halfway = burn.locationBefore;
    // The mean of both velocities is half the burn: of sqrt(40² + 30²) = 50 m/s, 25 are left.
    halfway.vel = (halfway.vel + burn.locationAfter.vel) * 0.5;
    for (const auto& [flown, left] : {std::pair{halfway, 25.0f}, {burn.locationAfter, 0.0f}}) {
        craft.Move(flown);
        Maneuvers::RefreshNextOfPlayer();
        EXPECT_NEAR(glm::length(burn.remainingDeltaV), left, 1e-3);
    }
    // From here on the burn is done. Later changes of course, another planet or a way back past
    // home must not bring any of it back.
    Push(0, 1100);
    Push(30, 1200);  // a correction of its own
    EXPECT_NEAR(glm::length(burn.remainingDeltaV), 0, 1e-3);
    const double later = 1e6;
    for (const Location& place : {Location{later, &flight.moon, false, {200e3, 0, 0}, {0, 0, 800}},
                                  Location{later, &flight.home, false, {-9e6, 0, 0}, {300, 0, 100}}}) {
        SCOPED_TRACE(place.planet->name);
        craft.Move(place);
        Push(0, later);
        // Being flown has to survive the file too. Load fills the plan anew, so the node is looked
        // up again below instead of using burn.
        plan.Load(plan.Save());
        Push(0, later);
        EXPECT_NEAR(glm::length(plan.maneuvers.front()->cachedBurn.remainingDeltaV), 0, 1e-3);
    }
}

// Before a burn of 50 m/s, he gets 9 m/s faster.
TEST_F(ManeuverTest, UntilItIsBegunTheNextBurnKeepsItsPlaceOnTheWay) {
    const Location round = craft.now, passing{0, &flight.home, false, {2e6, 0, 0}, {-1500, 0, 300}};
    // A burn that isn't begun moves in time to keep its place, and all 50 m/s stay. Once begun,
    // its time is fixed and the 9 m/s count towards it, which leaves 41. It counts as begun in the
    // last minute, or 100 s ahead if the craft flies its plan.
    const struct {
        const char* name;
        Location start;
        double secondsBefore;
        bool holdsIt;
        double left;
    } cases[] = {{"round the planet", round, 500, false, 50},
                 {"past it", passing, 500, false, 50},
                 {"begun early", round, 100, true, 41},
                 {"in the last minute", round, 50, false, 41}};
    for (const auto& [name, start, secondsBefore, holdsIt, left] : cases) {
        SCOPED_TRACE(name);
        plan.maneuvers.clear();
        craft.Move(start);
        // An open way has a period of 0; there the burn is planned at the lowest point.
        const double time = CraftOrbit().period ? 1000 : CraftOrbit().periapsisPassageTime;
        ManeuverNode& node = Add(CraftOrbit(), time, nullptr, {50, 0, 0});
        const Double3 planned = node.cachedLocation.pos;
        craft.fliesItsPlan = holdsIt;
        // Ninety small pushes at one moment, with a refresh after each, so that small errors would
        // add up if the node crept along.
        for (int i = 0; i < 90; ++i) Push(0.1, time - secondsBefore);
        EXPECT_NEAR(glm::length(node.cachedBurn.remainingDeltaV), left, 1);
        // Compared exactly on purpose: the time of a begun burn must not even be worked out anew.
        EXPECT_EQ(node.Time() == time, left < 50);
        // On a closed orbit the place is the planned direction from the planet, on an open one the
        // lowest point of the changed way. Just the angle is compared, because the pushes change
        // the height.
        const Double3 place = CraftOrbit().period ? planned : CraftOrbit().GetPositionAtTrueAnomaly(0);
        EXPECT_LT(AngleBetween(node.cachedLocation.pos, place), 1e-3);
    }
}

TEST_F(ManeuverTest, WhoPutsABegunBurnOffHasItsRestLeft) {
    ManeuverNode& node = Add(CraftOrbit(), 1000, nullptr, {40, 30, 0});
    Location halfway = node.cachedBurn.locationBefore;
    halfway.vel = (halfway.vel + node.cachedBurn.locationAfter.vel) * 0.5;
    craft.Move(halfway);
    Push(0, 1000);
    // Putting it off makes the rest the new plan: half of 40 and 30 is 20 and 15.
    node.IncrementSkips(1000);
    EXPECT_NEAR(node.Time(), 1000 + CraftOrbit().period, 1e-3);
    EXPECT_NEAR(node.GetLocalDeltaV().prograde, 20, 0.3);
    EXPECT_NEAR(node.GetLocalDeltaV().normal, 15, 0.3);

    // The 300 m/s have nothing to do with the burn, so the rest stays at 25 instead of being
    // measured from the new velocity.
    Push(300, node.Time() + 200);  // he missed it, and went elsewhere
    node.IncrementSkips(flight.clock.worldTime);
    EXPECT_NEAR(node.GetLocalDeltaV().magnitude(), 25, 0.3);
}

TEST_F(ManeuverTest, ABegunBurnCanGetAnotherBeforeIt) {
    ManeuverNode& begun = Add(CraftOrbit(), 1000, nullptr, {50, 0, 0});
    craft.fliesItsPlan = true;
    Push(25, 900);
    // The new node goes in front of the begun one, which keeps about the 25 m/s it still had to
    // fly, not its first 50.
    ManeuverNode& before = Add(CraftOrbit(), 950, nullptr, {1, 0, 0});
    EXPECT_NEAR(begun.GetLocalDeltaV().magnitude(), 25, 5);
    begun.IncrementSkips(900);
    EXPECT_EQ(begun.parent, &before);
    // The node before it must not keep a pointer to the one taken out.
    plan.RemoveNode(begun);
    EXPECT_EQ(before.child, nullptr);
}

TEST_F(ManeuverTest, ATargetIsSeenWhereItIsWhateverItStandsOn) {
    const double time = 5000;
    // Positions in the solar system depend on where the planets stand, so these have to be set
    // before any is asked for.
    flight.planetarium.UpdatePlanetLocations(time);
    const Location own{time, &flight.home, false, {500e3, 0, 0}, {0, 0, 1400}};
    const struct {
        const char* name;
        Location target;
    } cases[] = {{"on the ground", {time, &flight.home, true, {0, 0, -flight.home.radius}, {}}},
                 {"round the moon", {time, &flight.moon, false, {0, 200e3, 0}, {300, 0, 0}}}};
    for (const auto& [name, target] : cases) {
        SCOPED_TRACE(name);
        const Double3 way = target.GetSolarSystemPosition() - own.GetSolarSystemPosition();
        const auto frame = LocalDeltaV::GetOrbitalFrame_TargetRelative(own, target);
        EXPECT_LT(AngleBetween(Double3(frame.toTarget), way), 0.01);
        // Which way it drifts, by two looks a second apart
        flight.planetarium.UpdatePlanetLocations(time + 1);
        // One second in a straight line. A place on the ground keeps its coordinates, because the
        // planet's own turning carries it along.
        const auto later = [&](const Location& place) {
            Location next = place;
            next.time += 1;
            if (!next.surfaceRelative) next.pos += next.vel;
            return next.GetSolarSystemPosition();
        };
        // Prograde is the own velocity as seen from the target. If the way to it shrinks from 1000
        // to 990 m, the difference is 10 m towards the target.
        EXPECT_LT(AngleBetween(Double3(frame.prograde), way - (later(target) - later(own))), 0.1);
        // The next case measures its way at the first time again.
        flight.planetarium.UpdatePlanetLocations(time);
    }
}

TEST_F(ManeuverTest, ComesBackFromItsFile) {
    ManeuverNode& first = Add(CraftOrbit(), 5000, nullptr, {50, 1, 2});
    Add(*first.cachedBurn.GetOutputOrbit(), 9000, &first, {-5, 0, 0}).SetSkips(1);
    // Added last but flown first, so it has to come out at the front: the plan is ordered by time,
    // not by when a node was added.
    Add(CraftOrbit(), 2000, nullptr, {7, 0, 0});  // before the others
    const auto text = JsonWrapper::Serialize(plan.Save(), false);
    const auto times = [&] {
        std::vector<double> all;
        for (const auto& node : plan.maneuvers) all.push_back(node->Time());
        return all;
    };
    const auto before = times();

    std::vector<ManeuverSave> saves;
    FieldForm<std::vector<ManeuverSave>>::Read(ParseJson(text), saves, nullptr);
    plan.Load(saves);
    ASSERT_EQ(plan.maneuvers.size(), 3u);
    for (int i = 0; i < 3; ++i) EXPECT_NEAR(times()[i], before[i], 0.01) << i;
    for (int i = 0; i < 2; ++i) EXPECT_EQ(plan.maneuvers[i]->child, plan.maneuvers[i + 1].get());
    EXPECT_EQ(plan.maneuvers[2]->Skips(), 1);
    EXPECT_EQ(plan.maneuvers[2]->GetLocalDeltaV(), (LocalDeltaV{-5, 0, 0}));
}

TEST_F(ManeuverTest, HalfABurnIsStillHalfFlownWhenItIsLoaded) {
    Add(CraftOrbit(), 1000, nullptr, {50, 0, 0});
    // One second before its moment, half of the 50 m/s is already flown.
    Location burning = craft.way.GetLocation(999);
    burning.vel += burning.vel.normalized() * 25;
    craft.Move(burning);
    plan.Load(plan.Save());
    Burn& burn = plan.maneuvers.front()->cachedBurn;
    burn.UpdateRemainingDeltaV(craft.way);
    EXPECT_NEAR(glm::length(burn.remainingDeltaV), 25, 0.5);
}

// Somebody weaker was flown, whose burn would still last; or the file is an older one.
TEST_F(ManeuverTest, AMissedBurnIsMissedAlsoWhereItsFileDoesNotSaySo) {
    Add(CraftOrbit(), 1000, nullptr, {50, 0, 0});
    flight.clock.worldTime = 1200;
    auto saves = plan.Save();
    // Without the saved rest, the time has to decide: the burn was due at 1000 and it is 1200, so
    // all 50 m/s count as missed, not as flown.
    saves[0].left.reset();
    plan.Load(saves);
    EXPECT_NEAR(glm::length(plan.maneuvers.front()->cachedBurn.remainingDeltaV), 50, 0.01);
}

TEST_F(ManeuverTest, ANewBurnTakesThePlaceOfAMissedOne) {
    ManeuverNode& missed = Add(CraftOrbit(), 1000, nullptr, {50, 0, 0});
    ManeuverNode& next = Add(*missed.cachedBurn.GetOutputOrbit(), 5000, &missed, {50, 0, 0});
    flight.clock.worldTime = 900;
    // At 900 the burn at 1000 is still ahead, so nothing can hang on the craft's way behind it. At
    // 1500 it is missed and no longer in the way.
    EXPECT_FALSE(plan.CanAddNodeAt(2000, nullptr));
    flight.clock.worldTime = 1500;
    EXPECT_TRUE(plan.CanAddNodeAt(2000, nullptr));
    EXPECT_TRUE(plan.CanAddNodeAt(6000, nullptr)) << "what would have followed doesn't count";
    EXPECT_FALSE(plan.CanAddNodeAt(2000, &missed)) << "nobody flies where it would have led to";

    // This takes the missed node out, so that reference is not used any more; the next one gets
    // the new node as its parent.
    ManeuverNode& again = Add(CraftOrbit(), 2000, nullptr, {50, 0, 0});
    ASSERT_EQ(plan.maneuvers.size(), 2u);
    EXPECT_EQ(plan.maneuvers.front().get(), &again);
    EXPECT_EQ(next.parent, &again);

    // Now the burn at 2000 is missed as well. The new one at 6000 lies behind the one at 5000, so
    // both go.
    flight.clock.worldTime = 2500;
    Add(CraftOrbit(), 6000, nullptr, {});
    EXPECT_EQ(plan.maneuvers.size(), 1u) << "there is no time left for the next one";
}

TEST_F(ManeuverTest, AFlownBurnLeavesTheNextOneInThePlan) {
    ManeuverNode& flown = Add(CraftOrbit(), 1000, nullptr, {50, 0, 0});
    Add(*flown.cachedBurn.GetOutputOrbit(), 5000, &flown, {50, 0, 0});
    flight.clock.worldTime = 1000;
    craft.Move(flown.cachedBurn.locationAfter);
    Push(0, 1100);
    // Unlike after a missed burn, the next one still lies on the way that is flown, so 5100 is too
    // late for a node before 5000.
    EXPECT_FALSE(plan.CanAddNodeAt(5100, nullptr));
    ASSERT_TRUE(plan.CanAddNodeAt(2000, nullptr));
    Add(CraftOrbit(), 2000, nullptr, {});
    ASSERT_EQ(plan.maneuvers.size(), 2u);
    EXPECT_DOUBLE_EQ(plan.maneuvers.back()->Time(), 5000);
}

TEST_F(ManeuverTest, ClosesTheGapWhenANodeIsTakenOut) {
    ManeuverNode& first = Add(CraftOrbit(), 1000, nullptr, {50, 0, 0});
    ManeuverNode& second = Add(*first.cachedBurn.GetOutputOrbit(), 2000, &first, {50, 0, 0});
    ManeuverNode& third = Add(*second.cachedBurn.GetOutputOrbit(), 3000, &second, {0, 0, 10});
    plan.RemoveNode(second);
    EXPECT_EQ(third.parent, &first);
    plan.RemoveNode(first);
    EXPECT_EQ(third.parent, nullptr);
    // With no parent left, the node has to lie on the craft's way and not on the output orbit of a
    // burn that is gone.
    EXPECT_LT(Double3::Distance(third.cachedLocation.pos, craft.way.GetLocation(third.Time()).pos), 1e-3);
}

TEST(LocalDeltaV, PointsAlongTheFlightAndAcross) {
    TestSystem system;
    // With the position along x and the flight along y, the three parts point along the flight
    // (+y), along velocity × position (-z) and towards the planet (-x).
    const Location location{0, &system.home, false, {1, 0, 0}, {0, 1, 0}};
    EXPECT_EQ((LocalDeltaV{10, 0, 0}.GetWorldDeltaV(location)), Vector3(0, 10, 0));
    EXPECT_EQ((LocalDeltaV{0, 10, 0}.GetWorldDeltaV(location)), Vector3(0, 0, -10));
    EXPECT_EQ((LocalDeltaV{0, 0, 10}.GetWorldDeltaV(location)), Vector3(-10, 0, 0));
    // The velocity is -2 times the position, so their cross product is zero. The normal has to
    // stay zero instead of becoming NaN when it is normalised.
    const Location falling{0, &system.home, false, {3, 4, 5}, {-6, -8, -10}};
    EXPECT_EQ(LocalDeltaV::GetOrbitalFrame(falling).normal, Vector3(0));
}
