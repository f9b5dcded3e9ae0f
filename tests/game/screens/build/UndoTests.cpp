/*
 * Takes steps back, does them again and compares the build with what was saved at each point.
 * Random edits cover long chains of steps, while the other tests pin down single cases: state that
 * belongs to no part, and a drag that puts parts aside.
 */
#include "game/screens/build/undo/UndoManager.h"

#include "game/ships/cameras/InteriorView.h"
#include "game/ships/parts/fuel/ResourceModule.h"
#include "game/ships/parts/menu/PartMenu.h"
#include "tests/game/screens/build/RandomPlayer.h"

TEST_F(BuildTest, EveryStepCanBeTakenBackAndDoneAgain) {
    for (int seed = 0; seed < 50; ++seed) {
        SCOPED_TRACE("seed " + std::to_string(seed));
        RandomPlayer player(seed);
        for (int edits = 0; edits < 20; ++edits) player.Edit();
        const auto& states = player.states;
        // now walks down through states as steps are undone and up again as they are redone: 17
        // remembered edits make 18 states, so it goes from 17 to 0 and back.
        std::size_t now = states.size() - 1, steps = 0;
        for (; player.bay.history().CanUndo(); ++steps) {
            player.bay.history().UndoLastStep();
            ASSERT_EQ(Difference(BuildInBay::Create({}), states[--now]), "") << "after taking back " << steps + 1;
        }
        EXPECT_EQ(steps, std::min<std::size_t>(states.size() - 1, 30));
        while (player.bay.history().CanRedo()) {
            player.bay.history().RedoStep();
            ASSERT_EQ(Difference(BuildInBay::Create({}), states[++now]), "") << "after doing again " << now;
        }
        EXPECT_EQ(now, states.size() - 1);
    }
}

TEST_F(BuildTest, WhatThePartMenuChangesCanBeTakenBack) {
    TestBay bay;
    bay.Pull("Short_Tank", {900, 500});
    const auto tank = [&] { return bay.Find("Short_Tank")->GetModule<ResourceModule>(); };
    const double full = tank()->resourcePercent;
    PartMenu::Change({tank()}, [&] { tank()->SetResourcePercent(full / 2); });
    // Changes no part but a flag of the view; the first undo must reset that alone and leave the
    // tank at half.
    PartMenu::Change({tank()}, [] { InteriorView::interiorView = true; });
    bay.history().UndoLastStep();
    EXPECT_FALSE(InteriorView::interiorView);
    EXPECT_EQ(tank()->resourcePercent, full / 2);
    bay.history().UndoLastStep();
    EXPECT_EQ(tank()->resourcePercent, full);
}

TEST_F(BuildTest, TakingTheLowerStageOffAndPuttingItAsideIsOneStepBack) {
    TestBay bay(TestBay::Begin::AsItWas);
    const BuildSave before = BuildInBay::Create({});
    bay.PickUp(*bay.Find("Interstage"), {1500, 500});
    bay.builder().DropHeld({1500, 500});
    // Makes sure that something really was put aside, as the comparison would otherwise prove
    // little.
    ASSERT_TRUE(bay.builder().inactive_Holder.HasNodes());
    bay.history().UndoLastStep();
    EXPECT_EQ(Difference(BuildInBay::Create({}), before), "");
}
