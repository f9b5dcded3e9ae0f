/*
 * Drives the build screen through simulated fingers, button clicks and direct calls, then checks
 * what stands on the grids and in the stage list, the undo history and the saves. Parts arrive by
 * Pull, which drops them at a pixel, or by Attach, which joins them to a named magnet of a part
 * already there; Find and Count read the result back by part name. World points pass through
 * OnScreen to become pointer positions, so they hold only for the camera of that moment. Joined
 * parts stand in build_Holder, loose ones in inactive_Holder and held ones in drag_Holder. Where
 * nothing may change, a BuildSave taken before is compared with one taken after, and an empty
 * Difference means they agree.
 */
#include "game/screens/build/PartBuilder.h"

#include <gmock/gmock.h>

#include "game/screens/build/BayFloor.h"
#include "game/screens/build/PickLists.h"
#include "game/screens/build/menus/BuildStats.h"
#include "game/screens/build/menus/BuildWarnings.h"
#include "game/screens/build/tools/MoveArrows.h"
#include "game/screens/build/tools/MoveRotateGizmo.h"
#include "game/ships/parts/StandingBox.h"
#include "game/ships/parts/gear/WheelModule.h"
#include "game/ships/parts/mechanisms/DoorModule.h"
#include "game/ships/parts/shapes/fairing/FairingModule.h"
#include "game/tools/ui/widgets/UIButton.h"
#include "tests/game/screens/build/RandomPlayer.h"
#include "tests/game/ships/ReadyRocket.h"

namespace {
using testing::ElementsAre;

// Looks only at build_Holder, so parts that are held or set aside count as zero. Several tests
// rely on this to see a whole group leave the rocket when one member is lifted.
int Count(const TestBay& bay, const std::string& name) {
    return int(std::ranges::count(bay.builder().build_Holder.parts(), name,
                                  [](const Part* part) { return part->object().name; }));
}
}

TEST_F(BuildTest, CopiesComeAndGoTogether) {
    TestBay bay;
    bay.Pull("Medium_Tank", {900, 500});
    bay.symmetry().SetConfiguration(SymmetryMode::Radial, 4, false);
    // The pointer aims at the tank's axis one unit above its origin, and one pull has to yield
    // four fins because the symmetry was set first.
    bay.Pull("Fin", bay.OnScreen(bay.Find("Medium_Tank")->transform().PointToWorld({0, 1, 0})));
    ASSERT_EQ(Count(bay, "Fin"), 4);
    const Transform& tank = bay.Find("Medium_Tank")->transform();
    for (const Part* part : bay.builder().build_Holder.parts())
        if (part->object().name == "Fin") {
            // In the tank's own frame y runs along its axis, so x and z alone give the distance
            // from the axis, whatever height the fin landed at.
            const Double3 place = tank.PointToLocal(part->transform().position());
            EXPECT_NEAR(std::hypot(place.x, place.z), 1, 0.01);  // on the hull
            // Both vectors have length 1, so a dot product near 1 means that the fin's right side
            // points straight away from the axis. A fin at local (0, y, 1) must have its right
            // along z.
            EXPECT_NEAR(Double3::Dot(part->transform().right(), Double3(place.x, 0, place.z).normalized()), 1, 0.01);
        }

    // Only one fin is taken, yet none may stay on the rocket, since the copies belong to one
    // group.
    bay.PickUp(*bay.Find("Fin"), {1200, 800});
    EXPECT_EQ(Count(bay, "Fin"), 0);
    bay.builder().DropHeld({100, 500});  // thrown back into the list
    bay.history().UndoLastStep();
    EXPECT_EQ(Count(bay, "Fin"), 4);
    // A single step back restores the grouping as well as the fins: one shared origin, neither
    // missing nor doubled.
    EXPECT_EQ(bay.symmetry().symmetryOrigins.size(), 1u);
}

// Four engines on the points that a plate keeps for them
TEST_F(BuildTest, WhatHangsBelowEnginesFallsWhenOneGoes) {
    TestBay bay;
    bay.Pull("Short_Tank", {900, 600});
    bay.Attach("Plate", "Short_Tank", "N:1");
    bay.symmetry().SetConfiguration(SymmetryMode::Radial, 4, false);
    // One engine is attached at N:2, and the fourfold symmetry fills the other points of the
    // plate.
    bay.Attach("Vacuum_Engine", "Plate", "N:2");
    ASSERT_EQ(Count(bay, "Vacuum_Engine"), 4);
    const SymmetryOrigin& engines = *bay.symmetry().symmetryOrigins.front();
    // Has to stop the test if it fails, because the position of this magnet is read below.
    ASSERT_TRUE(engines.clusterMagnet);
    // The sum over four like engines, 14 from each.
    EXPECT_FLOAT_EQ(BuildStats::GetTWR().thrust, 56);

    const Transform& plate = bay.Find("Plate")->transform();
    const Part& separator = *PartsLoader::main->Find("Separator");
    // A pulled part hangs from the pointer by its centre of mass, so the aim is shifted by the way
    // from there to magnet 0. If that magnet lies 0.2 above the centre of mass, the pointer goes
    // 0.2 below the cluster's magnet and the two magnets meet.
    const Double3 below =
        plate.PointToWorld(Double3(engines.clusterMagnet->position) -
                           (Double3(separator.magnetData[0].position) - Double3(separator.centerOfMass)));
    // Going back to single placement gives one separator under the whole cluster; the engines
    // already placed stay a group.
    bay.symmetry().SetConfiguration(SymmetryMode::Radial, 1, false);
    bay.Pull("Separator", bay.OnScreen(below));
    ASSERT_EQ(Count(bay, "Separator"), 1);
    EXPECT_FLOAT_EQ(BuildStats::GetTWR().thrust, 0);  // it stands in the flames
    // Taken while the separator hangs on the cluster, to find out at the end whether that link
    // survives saving and loading.
    const BuildSave save = BuildInBay::Create({});

    // One engine is selected, but all four go with it. The separator then has nothing to hang on,
    // so it must turn up in inactive_Holder instead of being destroyed too.
    bay.builder().SetPartSelected(*bay.Find("Vacuum_Engine"));
    bay.builder().DestroyAllSelected();
    EXPECT_EQ(Count(bay, "Vacuum_Engine") + Count(bay, "Separator"), 0);
    EXPECT_EQ(bay.builder().inactive_Holder.parts().size(), 1u);
    bay.history().UndoLastStep();
    EXPECT_FLOAT_EQ(BuildStats::GetTWR().thrust, 0);

    BuildInBay::Load(save);
    const BuildNode& hanging = *bay.builder().build_Holder.TryGetNode(*bay.Find("Separator"));
    // Both sides are looked up afresh after the load. The engines reference from above belongs to
    // the build before it and must not be used here.
    EXPECT_EQ(hanging.parentMagnet, bay.symmetry().symmetryOrigins.front()->clusterMagnet.get());
    EXPECT_FLOAT_EQ(BuildStats::GetTWR().thrust, 0);
}

TEST_F(BuildTest, ASlowClickChangesNothing) {
    // AsItWas opens the bay with a build already in it, whereas a plain TestBay starts with an
    // empty grid.
    TestBay bay(TestBay::Begin::AsItWas);
    const BuildSave before = BuildInBay::Create({});
    for (std::size_t i = 0; i < before.parts.size(); ++i) {
        // Parts are matched with the save by index, so each put-down has to leave the order of the
        // holder as it was.
        const Part& part = *bay.builder().build_Holder.parts()[i];
        const Vector2 place = bay.OnScreen(part.transform().PointToWorld(Double3(part.centerOfMass)));
        bay.PickUp(part, place);
        ASSERT_TRUE(bay.builder().IsHoldingPart(false));
        // OnUp only queues the release; ApplyInputs acts on it. The release is marked as
        // stationary and comes at the very place of the press, so the part must return to its old
        // joint.
        bay.manager().screenInputs->OnUp({.position = place, .isStationaryRelease = true});
        bay.builder().ApplyInputs(false);
        EXPECT_EQ(Difference(BuildInBay::Create({}), before), "") << before.parts[i].n;
        // The step must leave no trace in the history, or undo would appear to do nothing.
        EXPECT_FALSE(bay.history().CanUndo() || bay.history().CanRedo());
    }
}

TEST_F(BuildTest, ASecondFingerMovesTheViewAndNoPart) {
    TestBay bay(TestBay::Begin::AsItWas);
    const BuildSave before = BuildInBay::Create({});
    const GameCamera& camera = bay.manager().camera();
    const double distance = camera.distance;
    bay.Touch(0, bay.OnScreen(bay.Find("Short_Tank")->transform().PointToWorld({0, 0.5, 0})));
    // Moving the first finger this far turns the press into a held part, which the second finger
    // then has to interrupt.
    bay.Touch(0, {1000, 700});
    ASSERT_TRUE(bay.builder().IsHoldingPart(false));
    bay.Touch(1, {1100, 300});
    // The fingers spread while the loop runs: their vertical gap grows from 400 to 790 - 210 = 580
    // pixels with 100 between them sideways, so they go from about 412 to 589 pixels apart.
    // Spreading brings the camera nearer, which the last check looks for.
    for (float way = 0; way < 100; way += 10) {
        bay.Touch(0, {1000, 700 + way});
        bay.Touch(1, {1100, 300 - way});
    }
    // The second finger goes first, so the first one is alone on the screen for a moment; even
    // then the part may not be picked up or dropped elsewhere.
    bay.Lift(1), bay.Lift(0);
    EXPECT_EQ(Difference(BuildInBay::Create({}), before), "");
    EXPECT_LT(camera.distance, distance);
}

TEST_F(BuildTest, ASecondFingerMovesTheViewAndNoHandle) {
    TestBay bay;
    bay.Pull("Medium_Tank", {900, 300});
    bay.Attach("Fairing", "Medium_Tank", "N:0");
    // Attaching the fairing also selects it, and its arrows need some frames to appear and take
    // their places before one can be aimed at.
    bay.Run(0.1);
    MoveArrows& arrows = *bay.manager().arrowsDrawer;
    // The point lies 0.8 along the first arrow's own z axis, away from its origin, so that the
    // press hits the handle and not the part behind it.
    const Vector2 arrow = bay.OnScreen(arrows.object().child(0).transform.PointToWorld({0, 0, 0.8}));
    bay.Touch(0, arrow);
    ASSERT_TRUE(arrows.holdingGizmo);
    // Taken after the handle is gripped but before it is moved, so any pull that reaches the
    // fairing shows up as a difference.
    const BuildSave before = BuildInBay::Create({});
    const double distance = bay.manager().camera().distance;
    bay.Touch(1, {1400, 300});
    for (float way = 0; way < 100; way += 10) {
        bay.Touch(0, arrow + Vector2(0, way));
        bay.Touch(1, {1400, 300 - way});
    }
    bay.Lift(1), bay.Lift(0);
    EXPECT_EQ(Difference(BuildInBay::Create({}), before), "");
    EXPECT_LT(bay.manager().camera().distance, distance);
}

TEST_F(BuildTest, ANewPartStaysWithTheFingerThatPullsIt) {
    TestBay bay;
    const PickList& parts = PickListCollection::Get().pickLists.front();
    std::vector<Vector2> tiles;
    // Keeps the first two parts of the list whose tiles can be found on the canvas: the first is
    // pulled, the second serves as a place for the other finger.
    for (const std::string& name : parts.parts)
        if (const auto tile = Canvas::Find(name); tile && tiles.size() < 2) tiles.push_back(tile->centre);
    ASSERT_EQ(tiles.size(), 2u);
    // The second finger lands once on another tile, where it could start a pull of its own, and
    // once out in the bay. In both cases the first finger must keep its part.
    for (const Vector2 second : {tiles[1], Vector2(1300, 300)}) {
        bay.Touch(0, tiles[0]);
        bay.Touch(0, {900, 500});
        ASSERT_TRUE(bay.builder().IsHoldingPart(false));
        bay.Touch(1, second);
        bay.Lift(1);
        EXPECT_TRUE(bay.builder().IsHoldingPart(false));
        bay.Lift(0);
        ASSERT_EQ(bay.builder().build_Holder.parts().size(), 1u);
        const Part& placed = *bay.builder().build_Holder.parts().front();
        // The part must follow the first finger, which was lifted at height 500; the 20 pixels
        // leave room for snapping to the grid or the floor.
        EXPECT_NEAR(bay.OnScreen(placed.transform().PointToWorld(Double3(placed.centerOfMass))).y, 500, 20);
        // Empties the grid for the next pass, which again expects exactly one part.
        bay.history().UndoLastStep();
    }
}

TEST_F(BuildTest, WhoeverMovesACopyMovesAllWhateverSymmetryIsChosen) {
    TestBay bay;
    bay.Pull("Medium_Tank", {900, 500});
    const Transform& tank = bay.Find("Medium_Tank")->transform();
    bay.symmetry().SetConfiguration(SymmetryMode::Radial, 4, false);
    bay.Pull("Fin", bay.OnScreen(tank.PointToWorld({0, 1, 0})));
    // The chosen symmetry now differs from that of the fins in place. The group has to follow its
    // own count of four, and the choice of two must still stand afterwards.
    bay.symmetry().SetConfiguration(SymmetryMode::Radial, 2, false);
    const Vector2 higher = bay.OnScreen(tank.PointToWorld({0, 2, 0}));
    bay.PickUp(*bay.Find("Fin"), higher);
    bay.builder().DropHeld(higher);
    EXPECT_EQ(Count(bay, "Fin"), 4);
    EXPECT_EQ(bay.symmetry().SymmetryCount(), 2);
}

TEST_F(BuildTest, PartsFindTheirStages) {
    TestBay bay;
    bay.Pull("Capsule", {900, 700});
    bay.Attach("Parachute", "Capsule", "N:0");
    bay.Attach("Separator", "Capsule", "N:1");
    bay.Attach("Medium_Tank", "Separator", "N:1");
    bay.Attach("Main_Engine", "Medium_Tank", "N:1");
    // Each string is one stage, written as a count and a name for each kind of part in it, with a
    // space after each.
    EXPECT_THAT(bay.Stages(), ElementsAre("1 Parachute ", "1 Separator ", "1 Main_Engine "));
    bay.symmetry().SetConfiguration(SymmetryMode::Radial, 2, false);
    bay.Pull("Side_Separator", bay.OnScreen(bay.Find("Medium_Tank")->transform().PointToWorld({0, 1.2, 0})));
    // A single pull onto one of the two side separators gives both boosters. They join the main
    // engine in its stage, while the side separators get a stage of their own just before it.
    bay.Pull("Booster", bay.OnScreen(bay.Find("Side_Separator")->transform().position()));
    EXPECT_THAT(bay.Stages(),
                ElementsAre("1 Parachute ", "1 Separator ", "2 Side_Separator ", "2 Booster 1 Main_Engine "));
}

TEST_F(BuildTest, WarningsNameWhatIsWrong) {
    TestBay bay;
    bay.Pull("Main_Engine", {900, 500});
    // A tank at the engine's N:1 stands in the way of the exhaust and does not count as a fuel
    // source, hence both warnings at once.
    bay.Attach("Short_Tank", "Main_Engine", "N:1");
    // The engine was placed first and is the first root. The same reference is used again after
    // the next Attach, so the node must outlive changes to its neighbours.
    const BuildNode& engine = *bay.builder().build_Holder.rootNodes().front();
    EXPECT_THAT(BuildWarnings::GetWarnings(engine), ElementsAre("No fuel source!", "Engine obstructed!"));
    // Fuel has to come from the N:0 side; this clears the first warning and leaves the second.
    bay.Attach("Medium_Tank", "Main_Engine", "N:0");
    EXPECT_THAT(BuildWarnings::GetWarnings(engine), ElementsAre("Engine obstructed!"));
}

TEST_F(BuildTest, AnAirplaneComesBackAsItWas) {
    TestBay bay;
    bay.manager().SetBuildMode(BuildOrientation::Horizontal, false);
    bay.Run(0.1);
    bay.Pull("Long_Tank", {900, 500});
    bay.symmetry().SetConfiguration(SymmetryMode::Mirror, 2, false);
    bay.Pull("Wing", bay.OnScreen(bay.Find("Long_Tank")->transform().PointToWorld({0, 2, 0})));
    ASSERT_EQ(Count(bay, "Wing"), 2);
    std::vector<Matrix4> before;
    for (const Part* part : bay.builder().build_Holder.parts()) before.push_back(part->transform().localToWorld());
    // The tank is part 0 and the wings are parts 1 and 2. A mirrored matrix has a determinant of
    // the opposite sign, for instance 1 and -1 with the product -1, while a wing that was merely
    // rotated would give a positive product.
    EXPECT_LT(glm::determinant(glm::dmat3(before[1])) * glm::determinant(glm::dmat3(before[2])), 0);  // a mirror image

    const BuildSave save = BuildInBay::Create({});
    BuildInBay::Load(save);
    for (std::size_t i = 0; i < before.size(); ++i) {
        const Matrix4& now = bay.builder().build_Holder.parts()[i]->transform().localToWorld();
        // The first three columns hold the axes and the last the position. Comparing all of them
        // catches a load that puts a wing in the right place but loses its mirroring.
        for (int column = 0; column < 4; ++column)
            EXPECT_LT(glm::distance(now[column], before[i][column]), 0.001) << i << ", " << column;
    }
}

TEST_F(BuildTest, WhatIsBuiltStaysInViewHoweverTheBayIsTurned) {
    TestBay bay(TestBay::Begin::AsItWas);
    const auto isSeen = [&] {
        // Gives the camera half a second to reach its new place before the build's middle is
        // measured on the screen.
        bay.Run(0.5);
        const Vector2 place = bay.OnScreen(StandingBox(bay.builder().build_Holder.parts()).centre());
        return place.x > 500 && place.x < 1300 && place.y > 250 && place.y < 750;
    };
    EXPECT_TRUE(isSeen());
    // Starts the turn from close up, where a camera that keeps its old aim would soon lose the
    // build.
    bay.manager().camera().distance = 8;  // from near
    bay.manager().ToggleBuildMode();
    EXPECT_TRUE(isSeen());
    BuildInBay::Load(BuildInBay::Create({}));
    EXPECT_TRUE(isSeen());
}

TEST_F(BuildTest, ABuildThatCantBeLoadedChangesNothing) {
    TestBay bay(TestBay::Begin::AsItWas);
    const BuildSave good = BuildInBay::Create({});
    const char *noSuchPart = "Part >Warp_Drive< does not exist", *damaged = "the file is damaged";
    // The reason is looked for inside the exception's text, and told is what ReasonFor must make
    // of it for the player. A part that does not exist is named to them; the other faults share
    // one general sentence.
    const struct {
        const char *reason, *told;
        std::function<void(BuildSave&)> spoil;
    } faults[] = {
        {noSuchPart, noSuchPart, [](BuildSave& save) { save.parts[5].n = "Warp_Drive"; }},
        {"hangs on itself", damaged,
         [](BuildSave& save) {
             // Makes node 0 a child of node 3, which itself hangs below node 0 in this build, so
             // the parents form a ring with no root.
             save.nodes[0] = {3, "", ""};
         }},
        {"there is no engine cluster CL:99", damaged, [](BuildSave& save) { save.nodes[4]->parentMagnet = "CL:99"; }},
        {"stages name part 99", damaged, [](BuildSave& save) { save.stages->stages[0][0].partIndices = {99}; }},
    };
    for (const auto& [reason, told, spoil] : faults) {
        SCOPED_TRACE(reason);
        // Each fault is put into a fresh copy, so that it is the only one and the faults before it
        // play no part.
        BuildSave bad = good;
        spoil(bad);
        try {
            BuildInBay::Load(bad);
            ADD_FAILURE() << "it was loaded";
        } catch (const std::exception& problem) {
            EXPECT_THAT(problem.what(), testing::HasSubstr(reason));
            EXPECT_EQ(BuildInBay::ReasonFor(problem), told);
        }
        // A failed load must leave the old parts standing, so nothing may be cleared before the
        // save has proved usable. The next fault in the list also starts from this build.
        EXPECT_EQ(bay.builder().build_Holder.parts().size(), good.parts.size());
    }
}

TEST_F(BuildTest, WhoeverStopsWithAPartInHandLosesNothing) {
    std::size_t parts;
    {
        // The inner scope ends this bay while the part is still held, as when the game is closed
        // by force.
        TestBay bay(TestBay::Begin::AsItWas);
        parts = bay.builder().build_Holder.parts().size();
        bay.PickUp(*bay.Find("Short_Tank"), {900, 500});
        ASSERT_TRUE(bay.builder().IsHoldingPart(false));
        bay.Run(6);  // killed: the autosave has waited
    }
    // Opens with whatever the first bay left behind, so a part missing from the autosave would be
    // missing here.
    TestBay again(TestBay::Begin::AsItWas);
    EXPECT_EQ(again.builder().build_Holder.parts().size(), parts);
    again.PickUp(*again.Find("Short_Tank"), {900, 500});
    BuildManager::SavePersistent();  // left in good order: it is put down first
    const auto saved = PersistentSaves::main->TryLoadBuildPersistent();
    EXPECT_EQ(saved->parts.size(), parts);
}

TEST_F(BuildTest, WhatIsHeldTurnsByQuartersAsTheCameraSeesIt) {
    TestBay bay;
    bay.builder().TakeNewPart("Truss", {900, 500});
    // Turns a direction of the held part into the camera's axes, where x points to the right of
    // the screen and y up.
    const auto onScreen = [&](const Double3& own) {
        return bay.manager().camera().cam->transform().DirectionToLocal(
            bay.builder().drag_Holder.rootNode->part->transform().rotation() * own);
    };
    bay.builder().TipHeld(Double3::right);
    // 0.7 is just under the cosine of 45 degrees, so the part's up must lie nearer to the right of
    // the screen than to any other side.
    EXPECT_GT(onScreen(Double3::up).x, 0.7);
    bay.builder().TipHeld(-Double3::right);
    EXPECT_GT(onScreen(Double3::up).y, 0.7);
    const Double3 front = onScreen(Double3::forward);
    // Four quarter turns make a full circle, so the front must end where it began; the small
    // tolerance covers rounding only.
    for (int i = 0; i < 4; ++i) bay.builder().RollHeld(true);
    EXPECT_NEAR((onScreen(Double3::forward) - front).magnitude(), 0, 1e-6);
}

TEST_F(BuildTest, DockingPortsShowTheirFacesAtBothEndsOfAStack) {
    TestBay bay;
    bay.Pull("Short_Tank", {900, 500});
    bay.Attach("Docking_Port", "Short_Tank", "N:1");
    // At the lower end the port has to be turned over, with its up pointing down, to keep its face
    // outwards.
    EXPECT_LT(bay.Find("Docking_Port")->transform().up().y, -0.99);
    // TakeOut removes the branch from the grid and DestroyBranch ends it. Without this, Find could
    // return the old port instead of the one attached next.
    bay.builder().DestroyBranch(
        bay.builder().TakeOut(*bay.builder().build_Holder.TryGetNode(*bay.Find("Docking_Port"))));
    bay.Attach("Docking_Port", "Short_Tank", "N:0");
    EXPECT_GT(bay.Find("Docking_Port")->transform().up().y, 0.99);
}

TEST_F(BuildTest, WheelsStandUprightOnLevelPlates) {
    TestBay bay;
    bay.Pull("Plate", {900, 500});
    const Transform& plate = bay.Find("Plate")->transform();
    // Pointer positions are in the plate's own frame, and x is where the wheel should end up. On
    // the plate it stays at -0.5, but from -1.1 as well as from -1.4 it must settle at the rim, at
    // -1.25.
    const struct {
        const char* name;
        Double3 pointer;  // on the plate, metres
        double x;
    } cases[] = {{"on top", {-0.5, 0.125, 0.3}, -0.5},
                 {"near its thin rim", {-1.1, 0.125, 0.3}, -1.25},
                 {"a little beside it", {-1.4, 0.06, 0.3}, -1.25}};
    for (const auto& [name, pointer, x] : cases) {
        SCOPED_TRACE(name);
        bay.Pull("Wheel", bay.OnScreen(plate.PointToWorld(pointer)));
        // The newest part is the last in the holder, so back() is the wheel just pulled.
        const Transform& wheel = bay.builder().build_Holder.parts().back()->transform();
        // The absolute value accepts a wheel on either face of the plate, upright or upside down,
        // but not one lying flat.
        EXPECT_GT(std::abs(wheel.up().y), 0.99);
        EXPECT_GT(std::abs(wheel.right().x), 0.99);  // its axle
        EXPECT_NEAR(wheel.position().x, x, 0.1);
        bay.history().UndoLastStep();
    }
}

TEST_F(BuildTest, WhereTwoDoorwaysMeetTheWayIsOpen) {
    TestBay bay;
    bay.Pull("Lander_Cabin", {900, 500});
    const auto isOpen = [&](const char* part) {
        const DoorModule& door = *bay.Find(part)->GetModules<DoorModule>().back();
        // The door is drawn exactly when the way is closed, so the visible object and the answer
        // of IsConnected must always be opposites.
        EXPECT_NE(door.doorObject->activeSelf(), door.IsConnected());
        return door.IsConnected();
    };
    // A neighbour at the doorway is not enough to open it; the part joined there must bring a
    // doorway that meets it.
    bay.Attach("Docking_Port", "Lander_Cabin", "N:0");
    EXPECT_FALSE(isOpen("Lander_Cabin"));
    bay.history().UndoLastStep();
    bay.Attach("Airlock", "Lander_Cabin", "N:0");
    EXPECT_TRUE(isOpen("Lander_Cabin"));
    EXPECT_TRUE(isOpen("Airlock"));
    // Taking the airlock away must also shut the door of the cabin that stays behind.
    bay.history().UndoLastStep();
    EXPECT_FALSE(isOpen("Lander_Cabin"));
}

TEST_F(BuildTest, TheFloorMeetsTheBuildAndGivesWayBelowIt) {
    TestBay bay;
    const auto foot = [&] { return StandingBox(bay.builder().build_Holder.parts()).lowest.y; };
    const auto floor = [&] {
        // The floor takes time to move to a new height, so it is read only after a second has
        // passed.
        bay.Run(1);
        return bay.manager().floor->height();
    };
    bay.Pull("Capsule", {900, 500});
    EXPECT_NEAR(floor(), foot(), 0.01);
    const double before = foot();
    bay.Attach("Long_Tank", "Capsule", "N:1");
    // The long tank hangs more than 5 units below the capsule, which is far enough to prove that
    // the floor really gave way.
    EXPECT_LT(foot(), before - 5);
    EXPECT_NEAR(floor(), foot(), 0.01);
    bay.Pull("Main_Engine", {600, 20});  // aside, where the pointer is below the floor
    // The loose engine must stand level with the rocket's foot instead of sinking to the pointer.
    EXPECT_NEAR(StandingBox(bay.builder().inactive_Holder.parts()).lowest.y, foot(), 0.01);
}

// Everything is let go some pixels beside its place.
TEST_F(BuildTest, AHastyPlayersPartsJoinWhereTheyWereMeantTo) {
    const struct {
        const char *name, *on, *point;
    } stack[] = {{"Parachute", "Capsule", "N:0"},
                 {"Heat_Shield", "Capsule", "N:1"},
                 {"Separator", "Heat_Shield", "N:1"},
                 {"Medium_Tank", "Separator", "N:1"},
                 {"Main_Engine", "Medium_Tank", "N:1"}};
    // A fixed seed makes the misses the same from run to run, so a failure can be repeated.
    std::mt19937 random(7);
    // A spread of 20 pixels on each axis puts about two misses in three within 20 pixels sideways,
    // and some well beyond.
    std::normal_distribution<float> miss(0, 20);
    int joined = 0;
    for (int rocket = 0; rocket < 8; ++rocket) {
        TestBay bay;
        bay.Resize(1280, 720);
        bay.Run(0.1);
        bay.Pull("Capsule", {640, 450});
        for (const auto& [name, on, point] : stack) {
            bay.Run(0.5);
            const Vector2 place = bay.PlaceFor(name, *bay.Find(on), point);
            bay.Pull(name, place + Vector2(miss(random), miss(random)));
            const BuildNode* made = bay.Find(name) ? bay.builder().build_Holder.TryGetNode(*bay.Find(name)) : nullptr;
            // Landing somewhere on the rocket does not count: the part must hang on the intended
            // parent and by the intended magnet.
            if (made && made->parent && made->parent->part == bay.Find(on) &&
                made->parentMagnet == bay.Find(on)->GetMagnetByRef(point)) {
                ++joined;
                continue;
            }
            // A miss is undone and the part placed exactly, because the next one in the list needs
            // it to join to.
            bay.history().UndoLastStep();
            bay.Pull(name, place);
        }
    }
    // Eight rockets with five parts each make 40 tries, and two of them may miss.
    EXPECT_GE(joined, 38) << "of 40";
}

TEST_F(BuildTest, OneOfSixBoostersCanBePutAsideAndComesBackWithTheOthers) {
    TestBay bay;
    BuildInBay::Load(ReadyRocket("Moon lander"));
    bay.symmetry().SetConfiguration(SymmetryMode::Radial, 1, false);
    bay.Run(0.5);
    const int boosters = Count(bay, "Booster");
    std::optional<Vector2> place;
    // Looks for a booster with five partners, which makes a group of six. SpotOn may find no point
    // for one of them, for example when it is hidden; then the next is tried.
    for (const Part* part : bay.builder().build_Holder.parts())
        if (!place && part->object().name == "Booster" && bay.symmetry().GetSymmetricalParts(*part).size() == 5)
            place = bay.SpotOn(*part, bay.OnScreen(part->transform().PointToWorld(Double3(part->centerOfMass))));
    ASSERT_TRUE(place);
    // All six leave the rocket although the chosen symmetry is 1, and only the one in hand is put
    // down in the bay.
    bay.PullOff(*place, {1500, 600});
    EXPECT_EQ(Count(bay, "Booster"), boosters - 6);
    // Picks up the booster that was set aside and takes it back; its five partners must return
    // with it, and the chosen symmetry stays as it was.
    bay.PullOff({1500, 600}, *place);
    EXPECT_EQ(Count(bay, "Booster"), boosters);
    EXPECT_EQ(bay.symmetry().SymmetryCount(), 1);
}

TEST_F(BuildTest, EnginesUnderATankComeBackTogetherAlsoFromItsMiddle) {
    // The first pass returns the engine to where it was, the second to the middle of the tank's
    // end, where no side is nearer than the other.
    for (const double backTo : {1.2, 0.0}) {
        TestBay bay;
        bay.manager().SetBuildMode(BuildOrientation::Horizontal, false);
        bay.Run(0.1);
        bay.Pull("Wide_Tank", {900, 500});
        const Transform& tank = bay.Find("Wide_Tank")->transform();
        // Looks along the tank's axis, so that its end and the engines under it face the camera.
        bay.manager().camera().cameraHolder->transform.SetRotation(LookRotation(tank.up(), Double3::up));
        bay.Run(0.1);
        const auto under = [&](double aside) { return bay.OnScreen(tank.PointToWorld({aside, 0, 0})); };
        bay.symmetry().SetConfiguration(SymmetryMode::Radial, 2, false);
        bay.Pull("Main_Engine", under(1.2));
        ASSERT_EQ(Count(bay, "Main_Engine"), 2);
        bay.symmetry().SetConfiguration(SymmetryMode::Radial, 1, false);
        // The point where the engine can really be gripped may differ from the one aimed at, so it
        // is kept for the way back.
        const Vector2 grip = *bay.SpotOn(*bay.Find("Main_Engine"), under(1.2));
        bay.PullOff(grip, {1400, 800});
        ASSERT_EQ(Count(bay, "Main_Engine"), 0);
        // Moves the grip by the distance on the screen between the old place and the target, which
        // keeps the engine's offset from the pointer. For 1.2 the two terms cancel and the target
        // is the grip itself.
        bay.PullOff({1400, 800}, grip + under(backTo) - under(1.2));
        EXPECT_EQ(Count(bay, "Main_Engine"), 2) << backTo;
    }
}

TEST_F(BuildTest, WhatHangsOnOneBoosterOnlyStaysWhenAnotherIsPulledOff) {
    TestBay bay(TestBay::Begin::AsItWas);
    bay.symmetry().SetConfiguration(SymmetryMode::Radial, 1, false);
    const Part& near = *bay.Find("Booster");
    const Vector2 place = *bay.SpotOn(near, bay.OnScreen(near.transform().PointToWorld(Double3(near.centerOfMass))));
    // With symmetry 1 the leg goes on this booster only, so the boosters are no longer alike when
    // one of them is pulled.
    bay.Pull("Small_Leg", place);
    ASSERT_EQ(bay.builder().build_Holder.TryGetNode(*bay.Find("Small_Leg"))->parent->part, &near);
    const BuildSave before = BuildInBay::Create({});

    // Takes a partner of the booster that carries the leg. The whole group leaves the rocket, but
    // the leg has no counterpart on the part in hand, so it is set aside instead of vanishing.
    bay.PickUp(*bay.symmetry().GetSymmetricalParts(near).front(), {1500, 600});
    EXPECT_EQ(Count(bay, "Booster"), 0);
    ASSERT_EQ(bay.builder().inactive_Holder.parts().size(), 1u);
    EXPECT_EQ(bay.builder().inactive_Holder.parts().front()->object().name, "Small_Leg");
    bay.builder().DropHeld({1500, 600});
    // A single step back has to bring back the boosters and hang the leg on its own booster again.
    bay.history().UndoLastStep();
    EXPECT_EQ(Difference(BuildInBay::Create({}), before), "");
}

TEST_F(BuildTest, WhatJoinsNothingStandsBesideTheRocket) {
    TestBay bay(TestBay::Begin::AsItWas);
    const Vector2 middle = bay.OnScreen(bay.Find("Short_Tank")->transform().position());
    // Let go right over the rocket, where it finds no joint, so it must be moved clear of the
    // parts it would overlap.
    bay.Pull("Long_Tank", middle);
    ASSERT_TRUE(bay.builder().inactive_Holder.HasNodes());
    const Bounds aside = StandingBox(bay.builder().inactive_Holder.parts());
    // Tested part by part, so that a failure names the one that is in the way.
    for (Part* part : bay.builder().build_Holder.parts())
        EXPECT_FALSE(aside.Meets(StandingBox({part}))) << part->object().name;
}

TEST_F(BuildTest, PortsSitOnSidesAndEnginesDont) {
    TestBay bay;
    bay.Pull("Long_Tank", {900, 500});
    const Transform& tank = bay.Find("Long_Tank")->transform();
    const Vector2 side = bay.OnScreen(tank.PointToWorld({0, 3, 0}));
    bay.Pull("Docking_Port", side);
    ASSERT_TRUE(bay.Find("Docking_Port"));
    EXPECT_LT(std::abs(bay.Find("Docking_Port")->transform().up().y), 0.01) << "its face looks out";
    bay.history().UndoLastStep();
    bay.Pull("Lander_Engine", side);
    const Part* engine = bay.Find("Lander_Engine");
    // Two outcomes are fine: the engine did not join at all, or it joined the stack upright. Only
    // an engine turned sideways on the hull fails.
    EXPECT_TRUE(!engine || engine->transform().up().y > 0.99);
}

TEST_F(BuildTest, TanksHangOnSideSeparatorsAndOnNothingElseAtTheSide) {
    TestBay bay;
    bay.Pull("Long_Tank", {900, 500});
    const Transform& tank = bay.Find("Long_Tank")->transform();
    const Vector2 side = bay.OnScreen(tank.PointToWorld({0, 2, 0}));
    bay.Pull("Medium_Tank", side);
    const Part* inLine = bay.Find("Medium_Tank");
    // The tank may also have joined the stack above or below, in which case both axes share the
    // same x.
    EXPECT_TRUE(!inLine || std::abs(inLine->transform().position().x - tank.position().x) < 0.01);
    bay.history().UndoLastStep();
    bay.symmetry().SetConfiguration(SymmetryMode::Radial, 2, false);
    bay.Pull("Side_Separator", side);
    // The separator's right side points away from the tank, so this is the way outwards to where
    // the side tank will hang.
    const Double3 out = bay.Find("Side_Separator")->transform().right();
    for (const double aside : {0.0, 1.25}) {  // on the separator, and where the tank will hang
        bay.Pull("Medium_Tank", bay.OnScreen(bay.Find("Side_Separator")->transform().position() + out * aside));
        EXPECT_EQ(Count(bay, "Medium_Tank"), 2) << aside;
        EXPECT_GT(bay.Find("Medium_Tank")->transform().up().y, 0.99);
        bay.history().UndoLastStep();
    }
}

TEST_F(BuildTest, AnInterstageClosesRoundTheEngineFromWhicheverEndItIsBuilt) {
    TestBay bay;
    bay.Pull("Medium_Tank", {900, 200});
    bay.Attach("Interstage", "Medium_Tank", "N:0");
    bay.Attach("Vacuum_Engine", "Interstage", "N:0");
    const InterstageModule& wall = *bay.Find("Interstage")->GetModule<InterstageModule>();
    // With nothing above the engine there is nothing to reach for, so the wall has no height of
    // its own yet.
    EXPECT_EQ(wall.size().height, 0);
    bay.Attach("Short_Tank", "Vacuum_Engine", "N:0");
    Part& stage = *bay.Find("Short_Tank");
    // The wall starts at baseHeight and rises by its height. That top edge must meet the lower
    // magnet of the tank above the engine.
    const Double3 top = wall.transform().PointToWorld({0, wall.baseHeight + wall.size().height, 0}),
                  joint = stage.transform().PointToWorld(Double3(stage.GetMagnetByRef("N:1")->position));
    EXPECT_LT((top - joint).magnitude(), 0.001);
    bay.builder().SetPartSelected(*bay.Find("Short_Tank"));
    bay.builder().DestroyAllSelected();
    // The height follows the neighbours, so it has to fall back to 0 once the tank is gone.
    EXPECT_EQ(wall.size().height, 0);
}

TEST_F(BuildTest, WhatIsTurnedInPlaceStaysTurned) {
    TestBay bay;
    bay.Pull("Medium_Tank", {900, 500});
    const Part& tank = *bay.Find("Medium_Tank");
    const Vector2 place = bay.OnScreen(tank.transform().PointToWorld(Double3(tank.centerOfMass)));
    bay.PickUp(tank, place);
    bay.builder().TipHeld(Double3::right);
    // A stationary release normally puts a part back as it was; having been tipped in the hand, it
    // must keep its new direction here.
    bay.manager().screenInputs->OnUp({.position = place, .isStationaryRelease = true});
    bay.builder().ApplyInputs(false);
    EXPECT_LT(std::abs(tank.transform().up().y), 0.01);
}

TEST_F(BuildTest, WhatIsLetGoAtTheLeftEdgeIsGone) {
    TestBay bay;
    // Two pixels from the left edge is over the parts list, where letting go throws a part away.
    bay.Pull("Medium_Tank", {2, 500});
    EXPECT_FALSE(bay.builder().build_Holder.HasNodes());
}

TEST_F(BuildTest, AFairingThatWasJustPlacedShowsItsHandles) {
    TestBay bay;
    bay.Pull("Medium_Tank", {900, 300});
    // Selects the tank first, so that the check also shows the selection passing over to the
    // fairing.
    bay.builder().SetPartSelected(*bay.Find("Medium_Tank"));
    bay.Attach("Fairing", "Medium_Tank", "N:0");
    EXPECT_THAT(bay.builder().selectedParts(), ElementsAre(bay.Find("Fairing")));
}

TEST_F(BuildTest, FourWheelsRollTheSameWay) {
    for (const char* body : {"Plate", "Short_Tank"})
        for (const double x : {0.0, 0.8}) {
            TestBay bay;
            bay.Pull(body, {900, 500});
            bay.symmetry().SetConfiguration(SymmetryMode::Radial, 4, false);
            const Transform& frame = bay.Find(body)->transform();
            // Aims off the middle and, on the second pass, also to one side, and lets SpotOn find
            // a point where the body is really hit.
            const auto spot = bay.SpotOn(*bay.Find(body), bay.OnScreen(frame.PointToWorld({x, 0.1, -1})));
            ASSERT_TRUE(spot);
            bay.Pull("Wheel", *spot);
            ASSERT_EQ(Count(bay, "Wheel"), 4);
            const Double3 way = bay.Find("Wheel")->transform().forward();
            for (const Part* part : bay.builder().build_Holder.parts())
                if (const WheelModule* wheel = part->GetModule<WheelModule>()) {
                    const double along = Double3::Dot(part->transform().forward(), way);
                    EXPECT_GT(std::abs(along), 0.99);
                    // Wheels facing the same way need equal motor settings and wheels facing
                    // opposite ways need different ones. With along at -1, a reversed motor on a
                    // reversed wheel pushes the same way as the first wheel.
                    EXPECT_EQ(along > 0,
                              wheel->inverseMotor == bay.Find("Wheel")->GetModule<WheelModule>()->inverseMotor);
                }
        }
}

TEST_F(BuildTest, WheelsOfALyingBodyStandAndRollAlongIt) {
    TestBay bay;
    bay.manager().SetBuildMode(BuildOrientation::Horizontal, false);
    bay.Run(0.1);
    bay.Pull("Long_Tank", {900, 500});
    const Transform& tank = bay.Find("Long_Tank")->transform();
    bay.symmetry().SetConfiguration(SymmetryMode::Mirror, 2, false);
    bay.Pull("Wheel", bay.OnScreen(tank.PointToWorld({0, 2, 0})));
    ASSERT_EQ(Count(bay, "Wheel"), 2);
    for (const Part* part : bay.builder().build_Holder.parts())
        if (part->object().name == "Wheel") {
            EXPECT_GT(part->transform().up().y, 0.99);
            // Either direction along the tank will do, but the wheel may not roll across it.
            EXPECT_GT(std::abs(Double3::Dot(part->transform().forward(), tank.up())), 0.99);
        }
}

TEST_F(BuildTest, TheKeysOfAFairingStillChangeItsCopiesAfterAStepBack) {
    TestBay bay;
    bay.Pull("Medium_Tank", {900, 300});
    bay.symmetry().SetConfiguration(SymmetryMode::Radial, 2, false);
    bay.Pull("Truss", bay.OnScreen(bay.Find("Medium_Tank")->transform().PointToWorld({0, 1.2, 0})));
    bay.Attach("Fairing", "Truss", "N:0");
    // Lists the number of profile points of each fairing, one entry per copy, so copies that drift
    // apart show as unequal numbers.
    const auto layers = [&] {
        std::vector<std::size_t> counts;
        for (const Part* part : bay.builder().build_Holder.parts())
            if (const auto* fairing = part->GetModule<FairingModule>())
                counts.push_back(fairing->profile.points.size());
        return counts;
    };
    const auto before = layers();
    ASSERT_EQ(before.size(), 2u);
    // Some frames must pass before the button is there. It is looked up anew for each press, since
    // the panel may have changed with the step back.
    const auto addLayer = [&] {
        bay.Run(0.05);
        Canvas::Find("plus")->element->Get<UIButton>()->onClick({});
    };
    addLayer();
    EXPECT_THAT(layers(), testing::Each(before[0] + 1));
    bay.history().UndoLastStep();
    EXPECT_EQ(layers(), before);
    // After the undo the button must still reach both fairings, not just one and not the ones from
    // before the step.
    addLayer();
    EXPECT_THAT(layers(), testing::Each(before[0] + 1));
}

TEST_F(BuildTest, WhatIsSetAsideWithAllOtherAssembliesLeavesThePictureOfTheRocket) {
    TestBay bay;
    // A part belongs to a grid twice, in its list and as a child of its holder object; both must
    // agree or it would be shown with the wrong assembly.
    const auto standsIn = [&](const BuildHolder& grid) {
        return std::ranges::all_of(grid.parts(),
                                   [&](const Part* part) { return part->object().parent() == grid.holder.get(); });
    };
    bay.Pull("Capsule", {700, 500});
    bay.Pull("Medium_Tank", {1300, 500});
    ASSERT_EQ(bay.builder().inactive_Holder.parts().size(), 1u);
    // Switches the setting on and then off again, as both directions move parts between being
    // shown and set aside.
    for (const bool allow : {true, false}) {
        bay.builder().UpdateAllowMultipleAssemblies(allow);
        EXPECT_TRUE(standsIn(bay.builder().build_Holder) && standsIn(bay.builder().inactive_Holder)) << allow;
    }
}

TEST_F(BuildTest, AnEngineClusterWithoutItsPointIsAPlainGroup) {
    TestBay bay;
    bay.Pull("Short_Tank", {900, 600});
    bay.Attach("Plate", "Short_Tank", "N:1");
    bay.symmetry().SetConfiguration(SymmetryMode::Radial, 4, false);
    bay.Attach("Vacuum_Engine", "Plate", "N:2");
    BuildSave save = BuildInBay::Create({});
    // Names a magnet that cannot be found, so the loaded group has no cluster point to hang things
    // on.
    save.symmetryOrigins.front().engineClusterMagnet = "N:99";
    BuildInBay::Load(save);
    // The grouping must survive without the point: each engine still has its three partners.
    EXPECT_EQ(bay.symmetry().GetSymmetricalParts(*bay.Find("Vacuum_Engine")).size(), 3u);
    // Placing another part looks for joints across the build, which must also work with a group
    // that lacks its magnet.
    bay.Pull("Capsule", {1400, 300});
    EXPECT_TRUE(bay.builder().inactive_Holder.HasNodes());
}

TEST_F(BuildTest, APressedPartThatGoesIsNotPickedUp) {
    TestBay bay;
    bay.Pull("Medium_Tank", {900, 500});
    const Part& tank = *bay.Find("Medium_Tank");
    const Vector2 place = bay.OnScreen(tank.transform().PointToWorld(Double3(tank.centerOfMass)));
    ScreenInputs& inputs = *bay.manager().screenInputs;
    inputs.OnDown({place});
    bay.builder().ApplyInputs(false);
    // Passing true counts a part that is pressed but not yet lifted, which is the state wanted
    // here.
    ASSERT_TRUE(bay.builder().IsHoldingPart(true));
    // The part goes while the finger is still on it. Its place was worked out beforehand, since
    // the tank may not be used after this line.
    bay.builder().DestroyBranch(bay.builder().TakeOut(*bay.builder().build_Holder.TryGetNode(tank)));
    // Drops the press already handled, so that the next ApplyInputs sees only the finger moving
    // 200 pixels, enough to lift a part that is still there.
    inputs.ClearInputs();
    inputs.OnHold({place + Vector2(200, 0)});
    bay.builder().ApplyInputs(false);
    EXPECT_FALSE(bay.builder().IsHoldingPart(true));
}

TEST_F(BuildTest, AToolLetsGoWhenTwoFingersLeaveAtOnce) {
    TestBay bay;
    bay.Pull("Medium_Tank", {900, 500});
    MoveRotateGizmo& tool = *bay.manager().moveDrawer;
    tool.SetTarget(*bay.builder().build_Holder.rootNodes().front());
    bay.Run(0.05);
    ScreenInputs& inputs = *bay.manager().screenInputs;
    inputs.ClearInputs();
    // Presses on the tool's first handle, 0.8 along its own y axis, away from the origin where the
    // handles meet.
    inputs.OnDown({bay.OnScreen(tool.object().child(0).transform.PointToWorld({0, 0.8, 0}))});
    tool.ApplyInputs();
    ASSERT_TRUE(tool.holdingGizmo);
    inputs.ClearInputs();
    // Both releases arrive in the same frame, so the tool never sees a frame with just one finger
    // lifted and must let go all the same.
    inputs.OnUp({}), inputs.OnUp({});
    tool.ApplyInputs();
    EXPECT_FALSE(tool.holdingGizmo);
}
