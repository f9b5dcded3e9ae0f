/*
 * Drives the menu beside a selected part with taps and key handlers and reads back what became of
 * the parts. A tap on a part opens it, its keys lead on to settings and colours, and clearing the
 * selection closes it. An undo may put another object in place of a part, so the tests that undo
 * look their parts up again by name.
 */
#include "game/screens/build/menus/PartSideMenu.h"

#include "game/ships/parts/menu/PartMenu.h"
#include "game/ships/parts/shapes/SkinModule.h"
#include "game/tools/paint/ColorPalettes.h"
#include "game/tools/ui/Make.h"
#include "tests/game/screens/build/TestBay.h"

using PartSideMenuTest = BuildTest;

namespace {
UISlider* SliderInSight() {
    for (PartMenu* menu : BuildManager::main->mainScreen->object().GetAllBelow<PartMenu>(true))
        if (menu->type == PartMenu::Build && menu->IsOpen()) return menu->object().GetBelow<UISlider>(true);
    return nullptr;
}
}

TEST_F(PartSideMenuTest, SettingsOfTheSelectedPartAreChangedAndTakenBack) {
    for (const char* name : {"Fairing", "Interstage"}) {
        SCOPED_TRACE(name);
        TestBay bay;
        bay.Pull(name, {900, 500});
        bay.builder().ClearSelected();
        bay.Run(0.05);
        EXPECT_FALSE(Canvas::Find("part-info"));
        bay.builder().PartTappedOn(*bay.Find(name));
        bay.Run(0.05);
        const auto key = Canvas::Find("part-info");
        ASSERT_TRUE(key);
        // Finds the part again on each call, since a pointer kept from before the undo might no
        // longer be the part in the bay.
        const auto saved = [&] { return PartSave(*bay.Find(name)).d; };
        const auto before = saved();

        key->element->Get<UIButton>()->onClick({});
        ASSERT_TRUE(SliderInSight());
        const float full = SliderInSight()->FillAmount();
        // Moves towards the far end, so that the value changes wherever it starts: from 0.8 it
        // goes down, from 0.2 up.
        SliderInSight()->OnMove({full > 0.5f ? -1.0f : 1.0f, 0});
        bay.Run(0.05);
        EXPECT_NE(saved(), before);
        bay.history().UndoLastStep();
        bay.Run(0.05);
        EXPECT_EQ(saved(), before);
        ASSERT_TRUE(SliderInSight()) << "it goes on with the part that came back";
        EXPECT_FLOAT_EQ(SliderInSight()->FillAmount(), full);

        bay.builder().ClearSelected();
        // No frame runs in between, so the menu has to close within ClearSelected itself.
        EXPECT_FALSE(SliderInSight());
        EXPECT_EQ(PartSideMenu::main->CurrentState(), SideMenuState::Closed);
    }
}

TEST_F(PartSideMenuTest, WhatIsPaintedStaysInView) {
    TestBay bay;
    Scenes::Active().Add("palettes").Add<ColorPalettes>();
    bay.Pull("Medium_Tank", {900, 500});
    bay.builder().SetPartSelected(*bay.Find("Medium_Tank"));
    // The same screen upright and lying, as the room beside the menu differs.
    for (const auto& [width, height] : {std::pair(810, 1800), std::pair(1800, 810)}) {
        SCOPED_TRACE(width);
        bay.Resize(width, height);
        PartSideMenu::main->SetSubMenu(SideMenuState::Color1, -1, false);
        bay.Run(1);
        const auto key = Canvas::Find("Delete Color");
        ASSERT_TRUE(key);
        const Transform& tank = bay.Find("Medium_Tank")->transform();
        // Points on both sides of the tank must lie to the right of the key, so the menu covers
        // neither.
        for (const double side : {-1.25, 1.25})
            EXPECT_GT(bay.OnScreen(tank.PointToWorld({side, 1, 0})).x,
                      key->element->Get<RectTransform>()->WorldRect().right());
    }
}

TEST_F(PartSideMenuTest, ColoursCloseWithTheMixerThatLeadsBackToThem) {
    TestBay bay;
    Scenes::Active().Add("palettes").Add<ColorPalettes>();
    bay.Pull("Short_Tank", {900, 500});
    bay.builder().SetPartSelected(*bay.Find("Short_Tank"));
    PartSideMenu::main->SetSubMenu(SideMenuState::Color1, -1, false);
    bay.Run(0.05);
    Canvas::Find("Create Color")->element->Get<UIButton>()->onClick({});
    bay.Run(0.05);
    // Close is called once, with the mixer open; it must not fall back to the colours from which
    // the mixer was reached.
    PartSideMenu::main->Close();
    bay.Run(0.05);
    EXPECT_FALSE(Canvas::Find("Create Color"));
}

TEST_F(PartSideMenuTest, AnOwnColourStaysOnThePartForWhichItWasMixed) {
    TestBay bay;
    ColorPalettes& palettes = Scenes::Active().Add("palettes").Add<ColorPalettes>();
    bay.Pull("Short_Tank", {900, 500});
    bay.Attach("Medium_Tank", "Short_Tank", "N:1");
    bay.builder().ClearSelected();
    // Rounded first, so that the exact comparisons below hold for the colour that the part gets.
    const ColorExtended red = ColorExtended{0, 1, 1, 0.4f, 0}.Rounded();
    palettes.customColors_Parts.Add(red);
    const auto colourOf = [&](const char* name) { return bay.Find(name)->GetModule<SkinModule>()->color1; };
    const ColorExtended before = colourOf("Medium_Tank");

    bay.builder().PartTappedOn(*bay.Find("Short_Tank"));
    // Own colours are counted on after the standard ones: with 20 standard colours, 0 to 19 are
    // those and 20 is the first own one.
    PartSideMenu::main->SetSubMenu(SideMenuState::Color1, int(palettes.standardColors_Parts.size()), false);
    EXPECT_FALSE(colourOf("Short_Tank") == red);  // it only shows there
    // Going on to another part is what settles the colour on the first one, as a step that undo
    // takes back.
    bay.builder().PartTappedOn(*bay.Find("Medium_Tank"));
    EXPECT_TRUE(colourOf("Short_Tank") == red);
    EXPECT_TRUE(colourOf("Medium_Tank") == before);
    bay.history().UndoLastStep();
    EXPECT_FALSE(colourOf("Short_Tank") == red);
}

TEST_F(PartSideMenuTest, ATouchSelectsOnePartAndAKeyAddsMore) {
    TestBay bay;
    bay.Pull("Short_Tank", {900, 500});
    bay.Attach("Medium_Tank", "Short_Tank", "N:1");
    bay.builder().ClearSelected();
    Part &upper = *bay.Find("Short_Tank"), &lower = *bay.Find("Medium_Tank");
    // Order counts, as the vectors are compared element by element: the lower part is selected
    // first, so it leads.
    const std::vector<Part*> none, first = {&upper}, second = {&lower}, both = {&lower, &upper};
    // Each row starts from the selection that the row before left. Shift and control add a part,
    // control also takes a selected one out, and a plain touch selects just that part, or nothing
    // if it was the sole one selected.
    const struct {
        Part& touched;
        int key;
        const std::vector<Part*>& selected;
    } touches[] = {{upper, 0, first},
                   {lower, 0, second},
                   {upper, Key::LeftShift, both},
                   {upper, Key::LeftControl, second},
                   {upper, Key::LeftControl, both},
                   {lower, 0, second},
                   {lower, 0, none}};
    for (const auto& [touched, key, selected] : touches) {
        // Let go again before the next row, so that no key carries over into it.
        if (key) bay.Hold(key, true);
        bay.builder().PartTappedOn(touched);
        if (key) bay.Hold(key, false);
        EXPECT_EQ(bay.builder().selectedParts(), selected);
    }
}
