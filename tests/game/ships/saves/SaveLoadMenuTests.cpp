/*
 * Drives the quicksave menu as a player does, by pressing the texts on the screen, and compares
 * what it shows with the files in the world's folder. It covers names that clash, damaged files,
 * pictures that load late, and texts on a narrow screen. Frames have to be run between the steps,
 * as the menu fills itself while they pass. The age of a save is tested on its header alone,
 * without a world.
 */
#include "game/ships/saves/menus/SaveLoadMenu.h"

#include <gmock/gmock.h>

#include "engine/canvas/ImageElement.h"
#include "engine/graphics/textures/Texture.h"
#include "engine/tasks/Task.h"
#include "game/ships/saves/menus/QuickSaveHeader.h"
#include "game/ships/saves/menus/QuicksaveList.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/ui/widgets/ScrollElement.h"
#include "tests/game/ships/saves/SavedWorld.h"
#include "tests/game/ships/saves/WorldScreen.h"
#include "tests/game/tools/ui/ShownTexts.h"

using testing::UnorderedElementsAre;

// The list here is a second one beside the one that the menu owns. Both work on the folder of the
// running world, so a test can save or look through this one and find the same saves in the menu.
class SaveLoadMenuTest : public SavesTest {
protected:
    SaveLoadMenuTest() {
        Frame::Run(1 / 60.0);
        world.Launch("First orbit");
        RectTransform& canvas = screen.Open(world.scene);
        menu = SaveLoadMenu::AddTo(canvas, std::make_unique<QuicksaveList>());
    }
    std::vector<std::string> Names() { return list.GetOrderedFolder().GetEntries(); }
    const WorldFolder& folder() { return *world.session.reference; }

    SavedWorld world;
    WorldScreen screen{1800, 1000};
    QuicksaveList list;
    Ref<SaveLoadMenu> menu;
};

TEST_F(SaveLoadMenuTest, ASaveThatDiffersInCapitalsTakesThePlaceOfTheOther) {
    list.Save("moon");
    list.Save("?");
    EXPECT_THAT(Names(), UnorderedElementsAre("moon", "Unnamed Quicksave"));
    // Differs from the save there in capitals alone, so the player is asked first. Cancel keeps
    // the old save, and Overwrite replaces it and takes the new spelling.
    list.Save("Moon");
    screen.Click("Cancel");
    EXPECT_THAT(Names(), UnorderedElementsAre("moon", "Unnamed Quicksave"));
    list.Save("Moon");
    screen.Click("Overwrite");
    EXPECT_THAT(Names(), UnorderedElementsAre("Moon", "Unnamed Quicksave"));
    // A name counts as taken even by the save that is being renamed, and whatever its capitals. So
    // this one becomes "moon 1", and the "MOON 1" wanted next clashes with that and becomes "MOON
    // 1 1".
    list.Rename("Moon", "moon");
    list.Rename("Unnamed Quicksave", "MOON 1");
    EXPECT_THAT(Names(), UnorderedElementsAre("moon 1", "MOON 1 1"));
}

TEST_F(SaveLoadMenuTest, HalfAFileInAnyPlaceLeavesTheListOpenAndTheFileAsItIs) {
    for (const char* name : {"Whole", "Half"}) list.Save(name);
    const FilePath damaged[] = {folder().GetQuicksavePath("Half"), folder().GetQuicksaveHeaderPath("Half"),
                                folder().GetQuicksaveThumbnailPath("Half")};
    for (const FilePath& file : damaged) file.WriteText("{\"saveTi");
    // The order of the entries is cut off as well, so both names have to be found from the saves
    // themselves.
    folder().GetQuicksavesFolder().GetFile("display_order.json").WriteText("[\"Wh");
    menu->OpenLoadMenu();
    Frame::Run(1 / 60.0);
    EXPECT_THAT(Canvas::VisibleTexts(), testing::IsSupersetOf({"Whole", "Half", "0m ago"}));
    const double time = world.time.worldTime;
    screen.Click("Half");
    screen.Click("Load");
    EXPECT_NEAR(world.time.worldTime, time, 0.1);
    EXPECT_THAT(Canvas::VisibleTexts(), testing::Contains(testing::HasSubstr(damaged[0].GetNormalizedPath())));
    screen.Click("Close");
    for (const FilePath& file : damaged) EXPECT_EQ(file.ReadText(), "{\"saveTi");

    menu->OpenLoadMenu();
    screen.Click("Half");
    screen.Click("Delete");
    // The first press asks, and this one answers the question.
    screen.Click("Delete");
    EXPECT_THAT(Names(), UnorderedElementsAre("Whole"));
}

TEST_F(SaveLoadMenuTest, PicturesFollowWhenTheyComeIntoView) {
    constexpr std::size_t count = 12;
    for (std::size_t i = 0; i < count; ++i) {
        list.Save("Save " + std::to_string(i));
        // Far larger than an entry shows it, so that a width of 128 below proves the picture was
        // made smaller on its way in.
        list.GetThumbnailFile("Save " + std::to_string(i)).WriteText(Image(512, 512, {255, 0, 0, 255}).ToJpeg());
    }
    // Runs five frames and finishes the background work after each, so that what one frame asks
    // for can be shown by the next. Images that have no texture yet are left out.
    const auto widths = [&] {
        for (int frame = 0; frame < 5; ++frame) {
            Frame::Run(1 / 60.0);
            Tasks::FinishWork();
        }
        std::vector<int> found;
        for (const ImageElement* image : menu->object().GetAllBelow<ImageElement>())
            if (image->texture) found.push_back(image->texture->width());
        return found;
    };
    menu->OpenLoadMenu();
    const std::vector<int> atTop = widths();
    EXPECT_THAT(atTop, testing::AllOf(testing::Not(testing::IsEmpty()), testing::Each(128)));  // no larger than seen
    // At most 7 of the 12, as 12 / 2 + 2 is 8: entries out of view must not load their pictures.
    EXPECT_LT(atTop.size(), count / 2 + 2);
    for (ScrollElement* scroller : menu->object().GetAllBelow<ScrollElement>()) scroller->SetPercentPosition({0, 0});
    EXPECT_GT(widths().size(), atTop.size());
    // Nothing can be decoded from the empty files, so the pictures seen after opening again must
    // be those already read.
    for (const std::string& name : Names()) list.GetThumbnailFile(name).WriteText("");
    menu->OpenLoadMenu();
    EXPECT_GE(widths().size(), atTop.size()) << "each is read once";
}

TEST(QuickSaveHeader, TellsItsAge) {
    // Writes the time in UTC with seven decimals and an offset, so GetAge has to cope with both.
    const auto age = [](int secondsAgo) {
        const std::time_t then = std::time(nullptr) - secondsAgo;
        char text[40];
        std::strftime(text, sizeof text, "%Y-%m-%dT%H:%M:%S.1234567+00:00", std::gmtime(&then));
        return QuickSaveHeader{.saveTime = text}.GetAge();
    };
    EXPECT_EQ(age(40), "0m ago");
    // 310 seconds are 5 minutes and 10 seconds; the rest is dropped, and so are the hours, which
    // are zero.
    EXPECT_EQ(age(86400 + 310), "1d 5m ago");
    EXPECT_EQ(age(3 * 3600 + 60), "3h 1m ago");
    // A time that cannot be read gives no age at all, and no error.
    EXPECT_EQ(QuickSaveHeader{.saveTime = "yesterday"}.GetAge(), "");
    EXPECT_EQ(QuickSaveHeader::Create().GetAge(), "0m ago");
}

TEST_F(SaveLoadMenuTest, TellsFlightsApartOnNarrowScreens) {
    screen.Resize(720, 1600);
    list.Save("Tranquillity");
    QuickSaveHeader header = *QuickSaveHeader::Load("Tranquillity");
    header.trackerState.planetName = "Moon";
    header.trackerState.landed = true;
    // Written straight to the file, because the menu takes planet and landing from the saved
    // header, not from the running flight.
    JsonWrapper::Save(folder().GetQuicksaveHeaderPath("Tranquillity"), header, false);
    // The menu is opened inside the callback, so its texts are made anew in the language being
    // tried. An empty answer means no faults.
    EXPECT_EQ(TextFaultsInAllLanguages([&] {
                  menu->OpenLoadMenu();
                  for (int frame = 0; frame < 3; ++frame) Frame::Run(1 / 60.0);
              }),
              "");
}
