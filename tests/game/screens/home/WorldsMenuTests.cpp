/*
 * Works the menu of worlds by pressing its buttons and typing names, and then compares the folders
 * on disk and the texts on the canvas with what should be there. The fixture opens the menu over
 * an emptied saving folder, and its helpers run frames after each step so that the next one finds
 * what has opened. The last test needs no menu: it checks the words for the time played.
 */
#include "game/screens/home/WorldsMenu.h"

#include <gmock/gmock.h>

#include "game/screens/home/CreateWorldMenu.h"
#include "game/screens/home/WorldElement.h"
#include "game/tools/core/files/OrderedFolder.h"
#include "game/tools/core/files/StorageRoots.h"
#include "tests/engine/files/RefusedFile.h"
#include "tests/game/tools/ui/UiTest.h"

using testing::ElementsAre;

class WorldsMenuTest : public UiTest {
protected:
    WorldsMenuTest() {
        // Worlds left by an earlier run would change the numbers that new names get, so the folder
        // is emptied before as well as after each test.
        StorageRoots::GetSavingFolder().DeleteFolder();
        script.Resize(1800, 2400);  // all worlds are in view
        RunFrames(1);
        menu = WorldsMenu::AddTo(*canvas);
        CreateWorldMenu::AddTo(*canvas);
        menu->Open();
        RunFrames(2);
    }
    ~WorldsMenuTest() override { StorageRoots::GetSavingFolder().DeleteFolder(); }

    void Click(const char* what) {
        const auto found = Canvas::Find(what);
        ASSERT_TRUE(found) << what;
        // The text found is only the label, so the button is looked for above it. A failed ASSERT
        // leaves this helper but not the test that called it.
        found->element->GetAbove<UIButton>()->OnSubmit();
        RunFrames(2);
    }
    void Create(const std::string& name) {
        Click("Create world");
        Click("Field");
        script.Type(name);
        RunFrames(1);
        Click("Create");
    }
    void Rename(const std::string& name) {  // the last world
        Click("Options");
        Click("Rename");
        // Fifty presses are enough to empty the field, as names are cut to 50 characters.
        for (int i = 0; i < 50; ++i) Press(Key::Backspace);
        script.Type(name);
        RunFrames(1);
        Click("Rename");
    }
    static std::vector<std::string> Worlds() {
        const FolderPath folder = StorageRoots::GetWorldsFolder();
        return OrderedFolder(folder, folder.GetFolders()).GetEntries();
    }
    Ref<WorldsMenu> menu;
};

TEST_F(WorldsMenuTest, AnyNameMakesAWorldOfItsOwn) {
    const std::string wide(150, 'W');
    // The cases build on each other, so their order counts: "?!" becomes "My World 1" because the
    // empty name has already made "My World", and "Moon" gets a number because "MOON" differs from
    // it in case alone.
    const struct {
        std::string typed, made;
    } cases[] = {{"", "My World"},
                 {"?!", "My World 1"},
                 {"a\\..\\..\\x", "a_.._.._x"},
                 {"display_order", "display_order 1"},
                 {wide, std::string(50, 'W')},
                 {"MOON", "MOON"},
                 {"Moon", "Moon 1"}};
    for (const auto& [typed, made] : cases) {
        SCOPED_TRACE(typed);
        Create(typed);
        EXPECT_EQ(Worlds().front(), made);
    }
    EXPECT_EQ(Worlds().size(), std::size(cases));
    // New worlds go to the front, so the last one is the first made, "My World". It becomes "moon
    // 2", since "MOON" and "Moon 1" are there.
    Rename("moon");
    EXPECT_EQ(Worlds().back(), "moon 2");
    Click("Options");
    Click("Delete");
    Click("Delete");
    EXPECT_EQ(Worlds().back(), "My World 1");
    EXPECT_FALSE(StorageRoots::GetSavingFolder().GetFolder("Deleted").FolderExists());
}

TEST_F(WorldsMenuTest, AWorldThatCantBeReadHidesNoOther) {
    // The unreadable world is made second, so that it has a neighbour on either side in the list.
    for (const char* name : {"Below", "Refused", "Above"}) Create(name);
    const FilePath state = WorldFolder("Refused").GetWorldStatePath();
    RefuseFile(state.ToPathString());
    menu->Open();
    RunFrames(2);
    EXPECT_THAT(Canvas::VisibleTexts(), testing::IsSupersetOf({"Above", "Below"}));
    EXPECT_THAT(Canvas::VisibleTexts(), testing::Contains(testing::HasSubstr(state.GetNormalizedPath())));
}

TEST(WorldElement, SaysWhenItWasPlayedAndHowLong) {
    const std::int64_t now = 639'000'000'000'000'000, second = 10'000'000;
    const auto text = [&](std::int64_t secondsAgo, double played) {
        return WorldElement::PlaytimeText({.lastPlayedTicks = now - secondsAgo * second, .playtimeSeconds = played},
                                          now);
    };
    EXPECT_EQ(text(29, 0), "Last played: A moment ago\nPlaytime: 0 hours");
    // 3.25 is exact in binary and lies halfway between two decimals; it is rounded to the even
    // one, 3.2.
    EXPECT_EQ(text(2 * 86400 + 3 * 3600, 3.25 * 3600), "Last played: 2d 3h 0m ago\nPlaytime: 3.2 hours");
    EXPECT_EQ(WorldElement::PlaytimeText({}, now), text(0, 0));
}
