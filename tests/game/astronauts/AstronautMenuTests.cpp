/*
 * Presses the astronaut menu's buttons by their visible text and checks what arrives in the
 * callback, the roster and the world on disk. The fixture sets up icons, palettes, a canvas and a
 * screen stack, loads the world and only then adds the menu. Click is the one way in for both
 * tests: it runs a frame on either side of the press, so each step sees the screen as the last one
 * left it.
 */
#include "game/astronauts/menu/AstronautMenu.h"

#include <gmock/gmock.h>

#include "engine/canvas/Canvas.h"
#include "engine/input/ScriptedInput.h"
#include "game/icons/IconRenderer.h"
#include "game/paint/ColorPalettes.h"
#include "game/paint/ColorSelectMenu.h"
#include "game/ui/Make.h"
#include "game/ui/screens/ScreenManager.h"
#include "tests/game/saves/SavedWorld.h"

class AstronautMenuTest : public SavesTest {
protected:
    AstronautMenuTest() {
        screen.Resize(1000, 1800);
        Frame::services.readInput = Input::Read;
        Frame::services.layOut = Canvas::LayOut;
        world.scene.Add("icons").Add<IconRenderer>();
        world.scene.Add("palettes").Add<ColorPalettes>();
        GameSave::Load(*world.saves.TryLoadWorldPersistent(false), false);
        RectTransform& canvas = Canvas::New(world.scene).rect();
        world.scene.Add("screens").Add<ScreenManager>().Initialize(Make::Screen(canvas, "Base"));
        ColorSelectMenu::AddTo(canvas);
        menu = AstronautMenu::AddTo(canvas);
    }
    // The frame and the layout come first, so a label that the previous press brought up can be
    // found. The text itself takes no press: the nearest button above it does. A missing label
    // ends only this helper, and the test goes on.
    void Click(const std::string& what) {
        Frame::Run(1 / 60.0);
        Canvas::LayOut();
        const auto found = Canvas::Find(what);
        ASSERT_TRUE(found) << what << " in " << testing::PrintToString(Canvas::VisibleTexts());
        found->element->GetAbove<UIButton>()->OnSubmit();
        Frame::Run(1 / 60.0);
    }

    // Order matters: the roster is created in this world's scene, and both exist before the
    // constructor body loads the save.
    SavedWorld world{"Menu", SavedWorld::Begin::OnDisk};
    ScriptedInput screen;
    AstronautManager& roster = world.scene.Add("roster").Add<AstronautManager>();
    Ref<AstronautMenu> menu;
};

TEST_F(AstronautMenuTest, SendsAFreeOneToTheSeatItWasOpenedFor) {
    std::string seated;
    AstronautManager::AddCrew("Tomas");
    roster.GetAstronautByName("Yuki")->alive = false;
    menu->OpenMenu(&roster, [&](const std::string& name) { seated = name; });
    Frame::Run(1 / 60.0);
    EXPECT_THAT(Canvas::VisibleTexts(), testing::IsSupersetOf({"Amara", "On mission", "Tomas", "Deceased", "Yuki"}));
    Click("Assign Tomas");
    EXPECT_EQ(seated, "") << "he is on his way already";
    Click("Assign Amara");
    EXPECT_EQ(seated, "Amara");
    EXPECT_EQ(ScreenManager::main->StackCount(), 1);
}

TEST_F(AstronautMenuTest, HiresDressesAndDischarges) {
    menu->OpenMenu();
    Click("Add new astronaut");
    Click("Next Suit");
    Click("Create");
    ASSERT_EQ(roster.astronautRegistry.size(), 5u);
    // A copy, since the entry leaves the registry before its name is read for the last time.
    const AstronautManager::Entry hired = roster.astronautRegistry.back();
    EXPECT_EQ(hired->suitID, "Pioneer");
    Click(hired->astronautName);
    Click("Discharge astronaut");
    Click("Discharge");
    EXPECT_EQ(roster.GetAstronautByName(hired->astronautName), nullptr);
    // Loads the world anew, so the discharge must have reached the disk.
    EXPECT_EQ(world.saves.TryLoadWorldPersistent(false)->astronautRegistry.size(), 4u);
}
