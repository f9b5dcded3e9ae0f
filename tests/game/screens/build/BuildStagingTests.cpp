/*
 * Checks how the stages follow what is built, loaded, undone or dragged. The tests place parts
 * with the pointer and read the stages back, either as texts such as "1 Main_Engine 2 Booster " or
 * from the staging data. In both the last stage fires first, so expected lists read from the end
 * of the flight to its start. Beneath it all lies one rule, checked after random edits: a staged
 * part is in exactly one group, and a group holds one kind of part.
 */
#include "game/screens/build/BuildStaging.h"

#include <gmock/gmock.h>

#include "game/screens/build/PartKinds.h"
#include "game/ships/staging/StagingOps.h"
#include "tests/game/screens/build/RandomPlayer.h"
#include "tests/game/ships/ReadyRocket.h"

namespace {
// What is wrong with the stages; empty when nothing is.
std::string FaultOf(const TestBay& bay) {
    // Counted by the part itself and not by its name, since a rocket may have several of a kind.
    std::map<const Part*, int> mentions;
    for (const auto& stage : bay.builder().staging->target.stages)
        for (const auto& group : stage->groups)
            for (const Part* part : group->parts) {
                ++mentions[part];
                // There is a front whenever this line is reached, as the loop does not enter an
                // empty group.
                if (part->object().name != group->parts.front()->object().name)
                    return part->object().name + " in a group with " + group->parts.front()->object().name;
            }
    // A staged part must be mentioned once and any other not at all. The map gives 0 for a part it
    // has not met, so an engine left out of the stages is reported as standing in 0 groups.
    for (const Part* part : bay.builder().build_Holder.parts())
        if (mentions[part] != int(PartKinds::IsStaged(*part)))
            return part->object().name + " stands in " + std::to_string(mentions[part]) + " groups";
    return "";
}
}

TEST_F(BuildTest, WhateverIsBuiltHasItsStagesAndCanBeLoaded) {
    for (int seed = 80; seed < 90; ++seed) {
        // A failure names the seed and the edit, which is enough to find the way back to it.
        SCOPED_TRACE("seed " + std::to_string(seed));
        RandomPlayer player(seed);
        for (int edits = 0; edits < 100; ++edits) {
            player.Edit();
            ASSERT_EQ(FaultOf(player.bay), "") << "edit " << edits;
            // The loaded build takes the place of the old one and the next edit works on it, so
            // what loading gets slightly wrong can add up and come to light later.
            BuildInBay::Load(BuildInBay::Create({}));
            ASSERT_EQ(FaultOf(player.bay), "") << "loaded after edit " << edits;
        }
    }
}

TEST_F(BuildTest, WhatHangsOnCopiesOneByOneHasOneStageEach) {
    // One entry for each of three separators; nullptr leaves that one bare. The separators were
    // placed together and stay one group of 3. Boosters hung one by one are groups of their own,
    // "1 Booster 1 Booster " and not "2 Booster ", yet they light up in the same stage.
    const std::pair<std::vector<const char*>, std::vector<std::string>> cases[] = {
        {{"Booster", nullptr, "Booster"}, {"3 Side_Separator ", "1 Booster 1 Booster "}},
        {{"Side_Parachute", "Booster", "Booster"}, {"3 Side_Separator 1 Side_Parachute ", "1 Booster 1 Booster "}},
    };
    for (const auto& [hung, stages] : cases) {
        TestBay bay;
        bay.Pull("Long_Tank", {900, 500});
        bay.symmetry().SetConfiguration(SymmetryMode::Radial, 3, false);
        bay.Pull("Side_Separator", bay.OnScreen(bay.Find("Long_Tank")->transform().PointToWorld({0, 1.2, 0})));
        // Back to single copies, or each part hung below would come three times.
        bay.symmetry().SetConfiguration(SymmetryMode::Radial, 1, false);
        // A copy of the list, so that what is hung later cannot change which separators the loop
        // goes through.
        const std::vector<BuildNode*> separators = bay.symmetry().symmetryOrigins.front()->members;
        for (std::size_t i = 0; i < hung.size(); ++i)
            if (hung[i]) bay.Pull(hung[i], bay.OnScreen(separators[i]->part->transform().position()));
        EXPECT_EQ(FaultOf(bay), "");
        EXPECT_EQ(bay.Stages(), stages);
    }
}

// As they were written once
TEST_F(BuildTest, StagesThatListAPartTwiceLoadWithoutTheSecondMention) {
    TestBay bay(TestBay::Begin::AsItWas);
    BuildSave save = BuildInBay::Create({});
    // The first stage is now in the save twice, so each of its parts is mentioned twice.
    save.stages->stages.push_back(save.stages->stages.front());
    BuildInBay::Load(save);
    EXPECT_EQ(FaultOf(bay), "");
    // The second mention leaves no empty stage behind: of n + 1 saved stages, n remain.
    EXPECT_EQ(BuildInBay::Create({}).stages->stages.size() + 1, save.stages->stages.size());
}

TEST_F(BuildTest, AnEmptyStageBeforeTheFirstBecomesTheFirst) {
    TestBay bay(TestBay::Begin::AsItWas);
    BuildSave save = BuildInBay::Create({});
    for (auto& stage : save.stages->stages)
        for (StageGroupSave& group : stage) group.hasMoveData = false;
    // The stages count from 0, so -1 stands before the first, and the empty stage has to come out
    // in front.
    save.stages->emptyStages = {-1};
    BuildInBay::Load(save);
    EXPECT_TRUE(BuildInBay::Create({}).stages->stages.front().empty());
}

// Each part goes on top of the last one, if nothing else is said.
TEST_F(BuildTest, StagesBurnFromTheLowestUpAndLoadsComeOffOnceTheirCarrierBurns) {
    // With "N:0" or the like, the part goes to that magnet of the one below; a number such as
    // "2.5" is a height on it instead. Without a target, the part below is the one placed in the
    // step before. The copies are only read when there is a target.
    struct Step {
        const char* part;
        std::string on = "N:0";
        const char* target = nullptr;
        int copies = 1;
    };
    // The place of a separator does not decide its turn by itself. With a Vacuum_Engine above it,
    // it opens before that engine lights, to set it free. With only an RCS_Tank above it, it opens
    // after the last engine, when the load has been carried all the way.
    const struct {
        const char* name;
        std::vector<Step> steps;
        std::vector<std::string> stages;  // the last fires first
    } cases[] = {
        {"a capsule comes home under its parachute",
         {{"Main_Engine"}, {"Short_Tank"}, {"Separator"}, {"Capsule"}, {"Parachute"}},
         {"1 Parachute ", "1 Separator ", "1 Main_Engine "}},
        {"a load on the nose of two stages",
         {{"Main_Engine"},
          {"Medium_Tank"},
          {"Interstage"},
          {"Vacuum_Engine"},
          {"Capsule"},
          {"Separator"},
          {"RCS_Tank"}},
         {"1 Separator ", "1 Vacuum_Engine ", "1 Interstage ", "1 Main_Engine "}},
        {"one with an engine of its own",
         {{"Main_Engine"}, {"Short_Tank"}, {"Probe_Core"}, {"Separator"}, {"Vacuum_Engine"}, {"RCS_Tank"}},
         {"1 Vacuum_Engine ", "1 Separator ", "1 Main_Engine "}},
        {"a rover under a lander on its launcher",
         {{"Capsule"},
          {"Short_Tank", "N:1"},
          {"Plate", "N:1"},
          {"Lander_Engine", "N:2", "Plate", 4},
          {"Separator", "N:1", "Plate"},
          {"Probe_Core", "N:1"},
          {"Separator", "N:1"},
          {"Short_Tank", "N:1"},
          {"Main_Engine", "N:1"}},
         {"1 Separator ", "4 Lander_Engine ", "1 Separator ", "1 Main_Engine "}},
        {"boosters high up, with parachutes",
         {{"Main_Engine"},
          {"Short_Tank"},
          {"Interstage"},
          {"Vacuum_Engine"},
          {"Long_Tank"},
          {"Capsule"},
          {"Side_Separator", "2.5", "Long_Tank", 2},
          {"Booster", "0"},
          {"Side_Parachute", "3"}},
         {"1 Vacuum_Engine ", "1 Interstage ", "2 Side_Separator 2 Side_Parachute ", "1 Main_Engine 2 Booster "}},
        {"small ships of two stages beside an upper stage",
         {{"Main_Engine"},
          {"Short_Tank"},
          {"Interstage"},
          {"Vacuum_Engine"},
          {"Long_Tank"},
          {"Capsule"},
          {"Side_Separator", "2.5", "Long_Tank", 2},
          {"Short_Tank", "0"},
          {"Lander_Engine", "N:1"},
          {"Separator", "N:0", "Short_Tank", 2},
          {"Probe_Core"},
          {"Parachute"}},
         {"2 Parachute ", "2 Separator ", "2 Lander_Engine ", "2 Side_Separator ", "1 Vacuum_Engine ", "1 Interstage ",
          "1 Main_Engine "}},
        {"a lander that leaves its legs and parachutes behind, and a rover at either side",
         {{"Main_Engine"},
          {"Short_Tank"},
          {"Interstage"},
          {"Lander_Engine"},
          {"Medium_Tank"},
          {"Interstage"},
          {"Vacuum_Engine"},
          {"Capsule"},
          {"Large_Leg", "0.3", "Medium_Tank", 4},
          {"Side_Parachute", "2.2", "Medium_Tank", 2},
          {"Side_Separator", "1.25", "Medium_Tank", 2},
          {"Truss", "0"},
          {"Probe_Core"}},
         {"1 Vacuum_Engine ", "1 Interstage ", "2 Side_Separator ", "4 Large_Leg 2 Side_Parachute ", "1 Lander_Engine ",
          "1 Interstage ", "1 Main_Engine "}},
    };
    for (const auto& [name, steps, stages] : cases) {
        SCOPED_TRACE(name);
        TestBay bay;
        const char* last = nullptr;
        for (const auto& [part, on, target, copies] : steps) {
            // A step without a target leaves the symmetry as it was. After two Side_Separators the
            // Booster therefore comes twice as well, and the stage reads "2 Booster ".
            if (target) bay.symmetry().SetConfiguration(SymmetryMode::Radial, copies, false);
            // The last part of that name, so a second Plate or Separator is met before the first.
            // The very first part has nothing below it and goes to a fixed place.
            Part* below = last ? bay.Last(target ? target : last) : nullptr;
            // The first letter decides. Anything that does not begin with N must be a number, or
            // std::stod throws. The height is measured along the part's own axis, so it also holds
            // for a part that is turned.
            bay.Pull(part, !below         ? Vector2(900, 200)
                           : on[0] == 'N' ? bay.PlaceFor(part, *below, on)
                                          : bay.OnScreen(below->transform().PointToWorld({0, std::stod(on), 0})));
            last = part;
        }
        EXPECT_EQ(bay.Stages(), stages);
    }
}

// Launcher, capsule and satellite part at two places: the one that leaves him the most opens first.
TEST_F(BuildTest, OfTwoSeparatorsTheOneThatCostsThePilotLeastOpensFirst) {
    TestBay bay;
    bay.Pull("Capsule", {900, 500});
    bay.Attach("Separator", "Capsule", "N:1");
    Part* below = bay.Find("Separator");
    bay.Attach("Short_Tank", "Separator", "N:1");
    bay.Attach("Main_Engine", "Short_Tank", "N:1");
    bay.Attach("Separator", "Capsule", "N:0");
    // Now that there are two, the last one found must be the new one. If it were the same as
    // below, the comparison at the end would mean nothing.
    Part* above = bay.Last("Separator");
    ASSERT_NE(above, below);
    // The name fits both separators, so the place is worked out from the upper one itself.
    bay.Pull("Probe_Core", bay.PlaceFor("Probe_Core", *bay.Last("Separator"), "N:0"));
    const StagingData& stages = bay.builder().staging->target;
    EXPECT_EQ(stages.stages.size(), 3u);
    // A smaller index fires later. The upper one, which takes only the probe away, opens first;
    // the lower one would cost the capsule its tank and engine.
    EXPECT_LT(StagingOps::TryGetStageIndex(stages, *below), StagingOps::TryGetStageIndex(stages, *above));
}

TEST_F(BuildTest, StagesSortedByHandStayWhenPartsAreAdded) {
    TestBay bay(TestBay::Begin::AsItWas);
    const std::vector<std::string> before = bay.Stages();
    const auto parts = bay.builder().build_Holder.parts();
    // Searched from the back, so of several Short_Tanks the one that comes last in the holder is
    // taken.
    const auto named = [](const Part* part) { return part->object().name == "Short_Tank"; };
    // Of the lower stage, above boosters and wings
    const Transform& tank = (*std::find_if(parts.rbegin(), parts.rend(), named))->transform();
    // Both kinds below are placed in pairs, which is why their stages are expected with a 2.
    bay.symmetry().SetConfiguration(SymmetryMode::Radial, 2, false);
    bay.Pull("Side_Parachute", bay.OnScreen(tank.PointToWorld({0, 0.9, 0})));
    bay.Pull("Small_Leg", bay.OnScreen(tank.PointToWorld({0, 0.75, 0})));
    std::vector<std::string> after = bay.Stages();
    EXPECT_EQ(after.back(), before.back());  // boosters and main engine light up together
    // Each erase must find exactly one stage, so both kinds have a stage of their own. Once they
    // are taken out, the stages sorted by hand must be left in their old order. Parts that joined
    // an older stage would fail here, since its text would be longer.
    EXPECT_EQ(std::erase(after, "2 Side_Parachute ") + std::erase(after, "2 Small_Leg "), 2u);
    EXPECT_EQ(after, before);
}

TEST_F(BuildTest, AMouseTakesGroupsOutOfALongList) {
    TestBay bay;
    bay.Pull("Main_Engine", {900, 500});
    // Each empty stage goes in at the front and pushes the engine back, until it is at index 20 of
    // 21: a list too long to be seen whole.
    for (int i = 0; i < 20; ++i) StagingOps::InsertStage(bay.builder().staging->target, 0);
    bay.Run(0.2);
    const auto engine = Canvas::Find("Stage Main_Engine");
    ASSERT_TRUE(engine) << "the next stage is in sight";
    // The places are on the screen, so this works only if the list already shows its end, where
    // the next stage to fire is.
    bay.Drag(engine->centre, engine->centre + Vector2(0, 150));
    // The last stage has lost its only group: the drag took the engine and did not merely move the
    // list.
    EXPECT_EQ(bay.Stages().back(), "");
}

TEST_F(BuildTest, WhatCoversTheNoseOpensAfterTheEngines) {
    // The docking port is in neither expected list, for it has no stage. What sits on it fires
    // last, after the engine.
    const std::pair<std::vector<const char*>, std::vector<std::string>> cases[] = {
        {{"Docking_Port", "Port_Cover"}, {"1 Port_Cover ", "1 Main_Engine "}},
        {{"Docking_Port", "Parachute"}, {"1 Parachute ", "1 Main_Engine "}},
    };
    for (const auto& [above, stages] : cases) {
        TestBay bay;
        bay.Pull("Capsule", {900, 500});
        bay.Attach("Medium_Tank", "Capsule", "N:1");
        bay.Attach("Main_Engine", "Medium_Tank", "N:1");
        const char* below = "Capsule";
        // Each part goes on the nose of the one before, so the second stands on the docking port
        // and not on the capsule.
        for (const char* part : above) bay.Attach(part, below, "N:0"), below = part;
        EXPECT_EQ(bay.Stages(), stages);
    }
}

namespace {
// What there is, and what fires together
std::vector<std::multiset<std::string>> RocketOf(const TestBay& bay) {
    // The first entry holds the names of all parts, the others one stage each, with texts such as
    // "2 Booster". Taking a part off and putting it back may change the order of parts and groups,
    // which a multiset ignores; the order of the stages still counts.
    std::vector<std::multiset<std::string>> rocket(1);
    for (const Part* part : bay.builder().build_Holder.parts()) rocket[0].insert(part->object().name);
    for (const auto& stage : bay.builder().staging->target.stages) {
        rocket.emplace_back();
        for (const auto& group : stage->groups)
            rocket.back().insert(std::to_string(group->parts.size()) + " " + group->parts.front()->object().name);
    }
    return rocket;
}
}

// All that the camera sees, one after the other
TEST_F(BuildTest, WhatIsPutAsideAndPutBackLeavesTheRocketAsItWas) {
    int tried = 0;
    for (const char* name :
         {"First orbit", "Moon lander", "Mars explorer", "Rover carrier", "Space station core", "Station visitor"}) {
        SCOPED_TRACE(name);
        TestBay bay;
        BuildInBay::Load(ReadyRocket(name));
        // One copy at a time, so that a part put back on a surface does not bring others with it.
        bay.symmetry().SetConfiguration(SymmetryMode::Radial, 1, false);
        bay.Run(0.5);  // the floor comes to meet it
        const auto rocket = RocketOf(bay);
        // The first node is left out because the loop needs a parent to put the part back on. The
        // nodes are read anew for each index, since every round takes the build apart and joins it
        // again.
        for (std::size_t i = 1; i < rocket[0].size(); ++i) {
            const BuildNode& node = *bay.builder().build_Holder.nodes()[i];
            const Part &part = *node.part, &parent = *node.parent->part;
            SCOPED_TRACE(part.object().name);
            // Without a magnet on its parent the part is stuck to the surface, and has to be put
            // back in another way below.
            const bool isOnSurface = !node.parentMagnet;
            const auto middle = [&] { return bay.OnScreen(part.transform().PointToWorld(Double3(part.centerOfMass))); };
            // Both places are noted while the part is still on the rocket; afterwards the screen
            // no longer shows where it was.
            const Vector2 foot = bay.OnScreen(part.transform().position()), before = middle(), away(1500, 600);
            // A spot where the pointer meets this very part. If others hide it from the camera, a
            // player could not take it either.
            const auto grip = bay.SpotOn(part, before);
            if (!grip) continue;
            bay.PullOff(*grip, away);
            // Looked up only now: the part has moved, and the surface behind it may have come into
            // view.
            const auto gripAside = bay.SpotOn(part, middle()), surface = bay.SpotOn(parent, foot);
            // It cannot be put back by pointer from here. Undo has to restore the rocket then,
            // which is checked too, but the part does not count as tried.
            if (!gripAside || (isOnSurface && !surface)) {
                bay.history().UndoLastStep();
                ASSERT_EQ(RocketOf(bay), rocket) << "taken back";
                continue;
            }
            // On a surface the pointer goes to the spot itself. At a magnet the middle of the part
            // must return to where it was, so the grip's distance from it is added: held 10 pixels
            // right of the middle, the pointer ends 10 pixels right of the old middle.
            bay.PullOff(*gripAside, isOnSurface ? *surface : before + *gripAside - middle());
            ASSERT_EQ(RocketOf(bay), rocket);
            ++tried;
        }
    }
    // Parts that are passed over do not fail, so this keeps the test from passing with hardly any
    // tried.
    EXPECT_GT(tried, 80);
}

TEST_F(BuildTest, AGroupLandsInTheStageOnWhoseNameItIsDropped) {
    TestBay bay;
    const char* above = nullptr;
    for (const char* part :
         {"Capsule", "Separator", "Short_Tank", "Vacuum_Engine", "Interstage", "Medium_Tank", "Main_Engine"}) {
        // The first part has nothing to hang on and is placed high enough for the others to
        // follow, each under the one before.
        above ? bay.Attach(part, above, "N:1") : bay.Pull(part, {900, 800});
        above = part;
    }
    const std::vector<const char*> groups = {"Separator", "Vacuum_Engine", "Interstage", "Main_Engine"};
    // Every group on every other one, up the list and down it: 12 pairs of four groups.
    for (const char* group : groups)
        for (const char* onto : groups) {
            if (group == onto) continue;
            SCOPED_TRACE(std::string(group) + " on " + onto);
            // The list has to show the state after the last undo before places are read from it.
            bay.Run(0.1);
            const auto from = Canvas::Find(std::string("Stage ") + group),
                       to = Canvas::Find(std::string("Stage ") + onto);
            ASSERT_TRUE(from && to);
            bay.Drag(from->centre, to->centre);
            const StagingData& stages = bay.builder().staging->target;
            EXPECT_EQ(StagingOps::TryGetStageIndex(stages, *bay.Find(group)),
                      StagingOps::TryGetStageIndex(stages, *bay.Find(onto)));
            // Each pair starts from the same stages; otherwise two groups would already share one
            // and the next drop would prove nothing.
            bay.history().UndoLastStep();
        }
}
