/*
 * Checks the words a player reads in the build bay. One test loads German and asks the blueprint
 * list for the names it shows; the other fills the bay with every staged part and goes through all
 * pick lists on a wide and an upright screen. The language is shared by the whole program, so the
 * test that sets it has to set it back.
 */
#include "engine/files/Files.h"
#include "game/screens/build/PartKinds.h"
#include "game/screens/build/PickLists.h"
#include "game/screens/build/menus/BlueprintList.h"
#include "game/screens/build/menus/BuildWarnings.h"
#include "game/screens/build/menus/PartPickMenu.h"
#include "game/ships/staging/StageEditor.h"
#include "game/tools/localisation/LanguageManager.h"
#include "game/tools/ui/screens/MenuScreen.h"
#include "tests/game/screens/build/TestBay.h"
#include "tests/game/tools/ui/ShownTexts.h"

namespace {
// A pile of all that has a place in the stages
BuildSave EveryStagedPart() {
    // Parts and nodes grow together, one node to a part. Only the name is filled in, so all of
    // them keep the same default place and make a pile.
    BuildSave pile;
    for (const Part* part : PartsLoader::main->parts()) {
        if (!PartKinds::IsStaged(*part)) continue;
        pile.parts.emplace_back().n = part->object().name;
        pile.nodes.emplace_back();
    }
    return pile;
}
}

TEST_F(BuildTest, ReadyMadeRocketsAreListedInThePlayersLanguage) {
    LanguageManager::LoadAndSetLanguage({"German"});
    const BlueprintList list;
    EXPECT_EQ(list.ShownName("First orbit"), "Erste Umlaufbahn");
    EXPECT_EQ(list.ShownName("Already Exists"), "Already Exists") << "a player's own name, whatever texts there are";
    // The pictures in the folder tell which rockets there are, so a new one with a picture but no
    // German name fails here without being listed.
    for (const auto& file : std::filesystem::directory_iterator(Files::Content() / "blueprints"))
        if (const std::string name = file.path().stem(); file.path().extension() == ".png") {
            EXPECT_NE(list.ShownName(name), name);
        }
    // Without this the tests that follow in the same process would find German texts.
    LanguageManager::LoadAndSetLanguage({});
}

TEST_F(BuildTest, ItsTextsCanBeReadInAllLanguages) {
    TestBay bay;
    BuildInBay::Load(EveryStagedPart());
    const SceneObject& screen = bay.manager().mainScreen->object();
    screen.GetBelow<BuildWarnings>(true)->object().SetActive(false);  // one over the other, as the parts are
    PartPickMenu& parts = *screen.GetBelow<PartPickMenu>(true);
    for (const Vector2 size : {Vector2(1280, 720), Vector2(720, 1280)}) {
        SCOPED_TRACE(size.x);
        bay.Resize(int(size.x), int(size.y));
        for (const PickList& list : PickListCollection::Get().pickLists)
            EXPECT_EQ(TextFaultsInAllLanguages([&] {
                          // Off and on again, and the list loaded afresh, each time the callback
                          // is called, so that no texts are left from the call before. The short
                          // run gives them frames to be laid out in.
                          bay.builder().staging->editor->SetActive(false);
                          bay.builder().staging->editor->SetActive(true);
                          parts.LoadParts(list);
                          TestBay::Run(0.03);
                      }),
                      "");
    }
}
