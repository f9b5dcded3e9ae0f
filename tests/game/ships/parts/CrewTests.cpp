/*
 * Checks who is aboard a ship and what becomes of them: seating from a save, death with a cabin,
 * the return home, leaving through a hatch, and the names of ships that dock and part. The tests
 * start from a world whose roster holds four living people, then launch a stack of cabins with the
 * seats they need. Ships launched in one world share that roster, so a person seated in one is
 * taken for the next. Several checks come after a short Fly, which lets the world act on what was
 * just done.
 */
#include "game/ships/parts/crew/CrewModule.h"

#include <gmock/gmock.h>

#include "game/screens/flight/EndMissionMenu.h"
#include "game/ships/astronauts/AstronautManager.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/parts/crew/HatchModule.h"
#include "game/ships/players/DestroyReason.h"
#include "game/ships/saves/RocketSave.h"
#include "tests/game/ships/HandBuilt.h"
#include "tests/game/ships/TestWorld.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
struct CrewedWorld : TestWorld {
    // The roster is a member with an initializer, so it exists before this body fills it. The
    // launches need these entries: a saved name without one, such as Nobody, gets no seat.
    CrewedWorld() {
        for (const char* name : {"Ada", "Bo", "Cy", "Di"}) {
            auto& entry = roster.astronautRegistry.emplace_back(std::make_shared<AstronautRegisterEntry>());
            entry->astronautName = name;
            entry->alive = true;
        }
    }
    using Seats = std::optional<std::map<std::string, std::string>>;
    // Cabins on top of each other, joined by their rings
    Rocket& LaunchCabins(const std::vector<Seats>& cabins) {
        // Part i is cabins[i], counted from the bottom, so a test can find a cabin by its index.
        // An absent value is a save that says nothing about seats, which is not the same as seats
        // saved with empty names.
        HandBuilt save("Lander_Cabin");
        save.parts.front().d = cabins.front();
        // Cabin i is joined to cabin i - 1 and sits 1.8 m higher, so the sixth, i = 5, is 9 m
        // above the first.
        for (int i = 1; i < int(cabins.size()); ++i)
            save.Add("Lander_Cabin", {0, 1.8f * float(i), 0}, {i - 1, "N:0", "N:1"}).d = cabins[i];
        return Launch(save);
    }
    bool IsAlive(const std::string& name) { return roster.GetAstronautByName(name)->alive; }

    AstronautManager& roster = scene.Add("roster").Add<AstronautManager>();
};

// The fuel texts are no usable amounts. A seat must load in spite of them, and the mass check in
// the first test would fail if NaN got into the sum.
CrewedWorld::Seats Seated(const std::string& first, const std::string& second) {
    return {{{"seat0_Astronaut", first}, {"seat0_Fuel", "abc"}, {"seat1_Astronaut", second}, {"seat1_Fuel", "NaN"}}};
}
}

TEST(Crew, SitsWhereItWasSavedAndFliesTheShip) {
    CrewedWorld world;
    Rocket& rocket = world.LaunchCabins({Seated("Ada", "Ada"), Seated("Nobody", "Bo")});
    EXPECT_THAT(CrewModule::NamesAboard(rocket), ElementsAre("Ada", "Bo")) << "once each, and no strangers";
    EXPECT_TRUE(rocket.hasControl);
    EXPECT_NEAR(rocket.rb->mass(), 2 * 1.6 + 2 * 0.2, 1e-3);
    CrewModule::SendHome(rocket);
    EXPECT_FALSE(rocket.hasControl);
    EXPECT_EQ(world.roster.GetAstronautState("Ada"), AstronautState::Available);
}

TEST(Crew, OfShipsFromBeforeThereWereCrewsIsWhoeverIsFree) {
    CrewedWorld world;
    EXPECT_THAT(CrewModule::NamesAboard(world.LaunchCabins({Seated("Bo", "")})), ElementsAre("Bo"));
    // Bo still sits in the first ship, so the two seats go to the next free people in roster
    // order, and Di stays behind. The empty name above, by contrast, left its seat empty.
    EXPECT_THAT(CrewModule::NamesAboard(world.LaunchCabins({std::nullopt})), ElementsAre("Ada", "Cy"));
}

TEST(Crew, DiesWithItsCabinButNotWithTheFlight) {
    CrewedWorld world;
    Rocket& rocket = world.LaunchCabins({Seated("Ada", ""), Seated("Bo", ""), Seated("Cy", "")});
    // Part 2 is the top cabin, Cy's, so losing it leaves the joint between the two others whole.
    rocket.jointGroup.parts[2]->DestroyPart(DestroyReason::TerrainCollision, {.playEffect = false});
    world.Fly(0.1);
    EXPECT_FALSE(world.IsAlive("Cy"));
    EXPECT_THAT(CrewModule::NamesAboard(rocket), ElementsAre("Ada", "Bo"));
    EndMissionMenu::Recover(&rocket);
    world.Fly(0.1);
    EXPECT_TRUE(world.IsAlive("Ada"));
    EXPECT_EQ(world.roster.GetAstronautState("Ada"), AstronautState::Available);
    // Somebody who was recovered can fly again. No check follows, the launch itself has to go
    // through.
    world.LaunchCabins({Seated("Ada", "")});
}

TEST(Crew, GetsOutWhereItDoesNotFallFar) {
    const struct {
        const char* name;
        std::size_t cabin;
        double height;  // metres, climbing; 0: it stands
        bool getsOut;
    } cases[] = {{"near the ground", 0, 0, true},
                 {"at the top of a tower", 5, 0, false},
                 {"in a climb", 0, 2000, false},
                 {"where time runs fast", 0, 40000, true}};
    // Cabin 5 is 9 m up, too far to drop. Both flying cases climb at 90 m/s and differ in height
    // alone, 2000 m against 40000 m, yet have opposite results.
    for (const auto& [name, cabin, height, getsOut] : cases) {
        SCOPED_TRACE(name);
        CrewedWorld world;
        std::vector<CrewedWorld::Seats> cabins(6, Seated("", ""));
        cabins[cabin] = Seated("Ada", "");
        Rocket& rocket = world.LaunchCabins(cabins);
        if (height > 0) {
            // On this side of the planet up is -z. The turn of 270 degrees about x brings the
            // ship's y axis, along which the cabins are stacked, into that direction.
            const Double3 up = -Double3::forward;
            rocket.physics->SwitchState(PhysicsLoadState::Unloaded);
            rocket.physics->SetLocationAndState(
                {0, &world.earth(), true, up * (world.earth().radius + height), up * 90}, {270, 0, 0}, {},
                PhysicsLoadState::Unloaded);
        }
        world.Fly(0.5);
        CrewModule& crew = *rocket.jointGroup.parts[cabin]->GetModule<CrewModule>();
        crew.OnExitButtonClick(crew.seats[0], crew.builtInHatch.get());
        EXPECT_EQ(crew.HasCrew(), !getsOut);
        world.Fly(0.1);
    }
}

TEST(Crew, GetsOutBesideACabinThatLiesOnItsHatchButNotThroughAWall) {
    for (const bool lies : {true, false}) {
        SCOPED_TRACE(lies);
        CrewedWorld world;
        Rocket& rocket = world.LaunchCabins({Seated("Ada", "")});
        CrewModule& crew = *rocket.GetModules<CrewModule>().front();
        if (lies) {
            // Up is -z here, so without a turn the cabin's y axis is level. It starts 2 m above
            // the pad and has the 3 s below to come to rest on its side.
            const Double3 above = world.padPosition() - Double3::forward * 2;
            rocket.physics->SetLocationAndState({0, &world.earth(), true, above, {}}, {}, {},
                                                PhysicsLoadState::Loaded_Physics);
        } else {
            SceneObject& wall = world.scene.Add("wall");
            // The ground wants its place relative to the planet, so the exit point's scene
            // position is converted first. The box then fills the spot where Ada would step out.
            wall.Add<TestGround>().place = WorldView::ToPlanet_Pos(crew.builtInHatch->exitPoint->transform.position());
            wall.Add<BoxCollider>([](BoxCollider& box) { box.size = {2, 2, 10}; });
        }
        world.Fly(3);
        crew.OnExitButtonClick(crew.seats[0], crew.builtInHatch.get());
        ASSERT_EQ(crew.HasCrew(), !lies);
        if (!lies) continue;
        world.Fly(2);
        // The active player is Ada by now. Were it still the ship, the distance would be 0 and
        // miss the range of 2 to 4 m.
        EXPECT_NEAR(Double3::Distance(PlayerController::ActivePlayer()->location->pos, rocket.location->pos), 3, 1);
        EXPECT_TRUE(world.IsAlive("Ada"));
    }
}

TEST(Crew, StandsSideBySideOutside) {
    CrewedWorld world;
    Rocket& rocket = world.LaunchCabins({Seated("Ada", "Bo")});
    world.Fly(0.5);
    CrewModule& crew = *rocket.GetModules<CrewModule>().front();
    for (CrewModule::Seat& seat : crew.seats) {
        crew.OnExitButtonClick(seat, crew.builtInHatch.get());
        world.Fly(1);
    }
    const auto outside = WorldSimulation::main->astronauts();
    ASSERT_EQ(outside.size(), 2u);
    const Double3 between = outside[0]->location->pos - outside[1]->location->pos;
    EXPECT_GT(between.magnitude(), 0.9);
    // z is the vertical here, so a difference near 0 rules out that one stands on top of the
    // other.
    EXPECT_NEAR(between.z, 0, 0.1) << "on the ground, both";
}

TEST(Crew, HasItsShipAndItsNameAgainAfterDocking) {
    // A name of blanks counts as none, and a visitor without a name must not take over the
    // station's.
    const struct { const char *visitor, *station; } cases[] = {{"Swift", "Station"}, {"", "Station"}, {"Swift", "  "}};
    for (const auto& [visitorName, stationName] : cases) {
        SCOPED_TRACE(std::string(visitorName) + " visits " + stationName);
        CrewedWorld world;
        Rocket &visitor = world.LaunchCabins({Seated("Ada", "")}), &station = world.LaunchCabins({Seated("Bo", "")});
        visitor.SetCustomName(visitorName), station.SetCustomName(stationName);
        const std::string named = station.CustomName();
        EXPECT_EQ(named, std::string(stationName) == "Station" ? "Station" : "");
        for (const Rocket* ship : {&visitor, &station}) CrewModule::NamesAboard(*ship);  // as whoever saves it asks
        Part &ring = *visitor.jointGroup.parts[0], &other = *station.jointGroup.parts[0];
        RocketAssembly::MergeRockets(visitor, ring, station, other, "N:0", "N:0");
        world.Fly(0.1);
        EXPECT_TRUE(world.IsAlive("Bo"));
        EXPECT_EQ(visitor.CustomName(), visitorName);

        const RocketSave saved(visitor);
        // The save is taken before the docked ship goes, and its crew is sent home instead of
        // dying with it, so that both can be seated again below.
        RocketAssembly::DestroyRocket(visitor, DestroyReason::Intentional, Crew::GoesHome);
        Rocket& again = saved.CreateRocket(world.time.worldTime);
        // Two cabins have a single joint, the docked one. The visitor's cabin stays in again and
        // the station's comes back as a new ship, so its name and crew must have come through the
        // save.
        const Rocket* left = JointGroup::BreakJoint(again.jointGroup.joints.front(), again);
        ASSERT_TRUE(left);
        EXPECT_EQ(again.CustomName(), visitorName);
        EXPECT_EQ(left->CustomName(), named);
        EXPECT_THAT(CrewModule::NamesAboard(again), ElementsAre("Ada"));
        EXPECT_THAT(CrewModule::NamesAboard(*left), ElementsAre("Bo"));
    }
}

TEST(Crew, KeepsTheNameOfItsShipWhenThatParts) {
    for (const bool isAbove : {false, true}) {
        CrewedWorld world;
        Rocket& below = world.LaunchCabins({Seated(isAbove ? "" : "Ada", ""), Seated(isAbove ? "Ada" : "", "")});
        below.SetCustomName("Swift");
        const Rocket* above = JointGroup::BreakJoint(below.jointGroup.joints.front(), below);
        // The half with Ada keeps the name, whether it is the old rocket or the one that broke
        // off. The empty half gets the number.
        EXPECT_EQ((isAbove ? *above : below).CustomName(), "Swift");
        EXPECT_EQ((isAbove ? below : *above).CustomName(), "Swift 2");
    }
}

TEST(Crew, WalksThroughOpenPassages) {
    CrewedWorld world;
    Rocket& rocket = world.LaunchCabins({Seated("", ""), Seated("", ""), Seated("", "")});
    const auto cabins = rocket.GetModules<CrewModule>();
    // A cabin is not in its own list, but its hatch counts below, hence two cabins and three
    // hatches.
    EXPECT_THAT(cabins[0]->GetWalkableCrewModules(), ElementsAre(cabins[1], cabins[2]));
    EXPECT_EQ(cabins[0]->AllAccessibleHatches().size(), 3u);
    Rocket* cutOff = JointGroup::BreakJoint(rocket.jointGroup.joints.front(), rocket);
    ASSERT_TRUE(cutOff);
    EXPECT_THAT(cabins[0]->GetWalkableCrewModules(), IsEmpty());
}
