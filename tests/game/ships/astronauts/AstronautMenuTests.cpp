/*
 * Works the astronaut menu through clicks on its labelled controls and looks for the effect in the
 * roster, the save and the screen stack. Opened with a callback, the menu hands over the name that
 * was chosen; opened without one, it serves to hire, dress and discharge.
 */
#include "game/ships/astronauts/menu/AstronautMenu.h"

#include <gmock/gmock.h>

#include "game/ships/icons/IconRenderer.h"
#include "game/tools/paint/ColorPalettes.h"
#include "game/tools/paint/ColorSelectMenu.h"
#include "tests/game/ships/saves/SavedWorld.h"
#include "tests/game/ships/saves/WorldScreen.h"

class AstronautMenuTest : public SavesTest {
protected:
    AstronautMenuTest() {
        world.scene.Add("icons").Add<IconRenderer>();
        world.scene.Add("palettes").Add<ColorPalettes>();
        GameSave::Load(*world.saves.TryLoadWorldPersistent(false), false);
        RectTransform& canvas = screen.Open(world.scene);
        ColorSelectMenu::AddTo(canvas);
        menu = AstronautMenu::AddTo(canvas);
    }

    // Declared first because the roster is added to its scene. The menu stays empty until the
    // constructor has opened a canvas for it.
    SavedWorld world{"Menu", SavedWorld::Begin::OnDisk};
    WorldScreen screen{1000, 1800};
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
    screen.Click("Assign Tomas");
    EXPECT_EQ(seated, "") << "he is on his way already";
    screen.Click("Assign Amara");
    EXPECT_EQ(seated, "Amara");
    // A valid choice also closes the menu, which leaves only the base screen.
    EXPECT_EQ(ScreenManager::main->StackCount(), 1);
}

TEST_F(AstronautMenuTest, HiresDressesAndDischarges) {
    menu->OpenMenu();
    screen.Click("Add new astronaut");
    screen.Click("Next Suit");
    screen.Click("Create");
    ASSERT_EQ(roster.astronautRegistry.size(), 5u);
    // Held by value, since it is read again after the discharge has removed it from the registry.
    const AstronautManager::Entry hired = roster.astronautRegistry.back();
    EXPECT_EQ(hired->suitID, "Pioneer");
    screen.Click(hired->astronautName);
    screen.Click("Discharge astronaut");
    screen.Click("Discharge");
    EXPECT_EQ(roster.GetAstronautByName(hired->astronautName), nullptr);
    // Reads the save anew, so the discharge must have reached the disk and not just the list in
    // memory.
    EXPECT_EQ(world.saves.TryLoadWorldPersistent(false)->astronautRegistry.size(), 4u);
}
