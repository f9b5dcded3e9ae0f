/*
 * Checks who is on the roster, what state each astronaut is in and what of that outlasts saving
 * and loading. The fixture keeps a world on disk, loads its save and adds the manager to its
 * scene. The tests then change the roster, the save or a rocket, and ask the manager by name.
 * Where the manager reads from the save, the running world has to be saved first.
 */
#include "game/ships/parts/crew/CrewModule.h"

#include <gmock/gmock.h>

#include "engine/canvas/Canvas.h"
#include "game/ships/parts/crew/CrewModule.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/screens/ScreenManager.h"
#include "tests/game/ships/saves/SavedWorld.h"

class AstronautManagerTest : public SavesTest {
protected:
    AstronautManagerTest() {
        Frame::services.layOut = Canvas::LayOut;
        RectTransform& canvas = Canvas::New(world->scene).rect();
        // The base screen stays at the bottom of the stack, so a count of 1 means that no message
        // is open.
        world->scene.Add("screens").Add<ScreenManager>().Initialize(Make::Screen(canvas, "Base"));
        GameSave::Load(*world->saves.TryLoadWorldPersistent(false), false);
    }
    // What the player is told about it; empty: nothing
    std::string Create(const std::string& name) {
        AstronautRegisterEntry entry;
        entry.astronautName = name;
        entry.alive = true;
        roster->CreateAstronaut(entry);
        if (ScreenManager::main->StackCount() == 1) return "";
        // One frame lets the message appear before its text is read. Closing it afterwards brings
        // the stack back to 1, on which the next call relies.
        Frame::Run(1 / 60.0);
        const std::string told = Canvas::VisibleTexts().front();
        ScreenManager::main->CloseCurrent();
        return told;
    }

    // Has to stand before the roster, whose initialiser already uses its scene.
    std::optional<SavedWorld> world{std::in_place, "Roster", SavedWorld::Begin::OnDisk};
    Ref<AstronautManager> roster = world->scene.Add("roster").Add<AstronautManager>();
};

TEST_F(AstronautManagerTest, TakesOnlyNamesThatNobodyHas) {
    const std::string letters(50, 'a');
    // "kept" is the name under which the astronaut is found afterwards. From the third entry the
    // spaces, the tab and the angle brackets go, while the "b" between them stays. The fourth
    // types that result and is refused, so names are compared after this cleaning. "!!!" leaves
    // nothing and counts as empty.
    const struct {
        const char* typed;
        const char* told;
        std::string kept;
    } cases[] = {
        {"", "Invalid astronaut name", ""},
        {"!!!", "Invalid astronaut name", ""},
        {" Zoë\t<b>Ünal-O'Brien ", "", "ZoëbÜnal-O'Brien"},
        {"ZoëbÜnal-O'Brien", "An astronaut with this name already exists", "ZoëbÜnal-O'Brien"},
        {"Иван", "", "Иван"},
        {"Αλέξης", "", "Αλέξης"},
        {"美咲", "", "美咲"},
        {"민준", "", "민준"},
        {"आरव", "", "आरव"},
        {letters.c_str(), "", letters},
    };
    std::size_t count = roster->astronautRegistry.size();
    for (const auto& [typed, told, kept] : cases) {
        SCOPED_TRACE(typed);
        EXPECT_EQ(Create(typed), told);
        // Only an entry without a message adds an astronaut.
        count += *told == 0;
        EXPECT_EQ(roster->astronautRegistry.size(), count);
        if (!kept.empty()) { EXPECT_EQ(roster->GetAstronautState(kept), AstronautState::Available); }
    }
    // Loading from disk again shows that each new name was also written to the save.
    GameSave::Load(*world->saves.TryLoadWorldPersistent(false), false);
    EXPECT_EQ(roster->astronautRegistry.size(), count);
    for (const auto& [typed, told, kept] : cases) {
        EXPECT_EQ(bool(roster->GetAstronautByName(kept)), !kept.empty()) << typed;
    }
}

TEST_F(AstronautManagerTest, KnowsWhoIsWhere) {
    const std::string name = roster->astronautRegistry.front()->astronautName;
    EXPECT_EQ(roster->GetAstronautState(name), AstronautState::Available);
    // A name that is not on the roster counts as deceased, so it cannot be taken for a free one.
    EXPECT_EQ(roster->GetAstronautState("Nobody"), AstronautState::Deceased);
    AstronautManager::AddCrew(name);
    EXPECT_EQ(roster->GetAstronautState(name), AstronautState::CrewWorld);
    AstronautManager::ReturnCrew(name);
    roster->GetAstronautByName(name)->alive = false;
    EXPECT_EQ(roster->GetAstronautState(name), AstronautState::Deceased);
    world->saves.SaveRunningWorld({.keep = true});
    GameSave::Load(*world->saves.TryLoadWorldPersistent(false), false);
    EXPECT_EQ(roster->GetAstronautState(name), AstronautState::Deceased) << "whoever dies stays dead";
}

TEST_F(AstronautManagerTest, WhoeverWaitsOnAPadMayBeChosenForTheNextRocket) {
    Rocket& rocket = world->Launch("First orbit");
    const std::string name = CrewModule::NamesAboard(rocket).at(0);
    // A crew on a rocket that has not flown is not reported as crew and remains free to choose.
    // Once the rocket has flown, the same crew is taken.
    for (const bool hasFlown : {false, true}) {
        rocket.hasFlown = hasFlown;
        // LoadPersistentState_ForBuild sees the rocket only through the save, so the change must
        // be written first.
        world->saves.SaveRunningWorld({.keep = true});
        roster->LoadPersistentState_ForBuild();
        EXPECT_EQ(bool(roster->GetAstronautCrew(name)), hasFlown);
    }
    std::vector<Part*> parts = rocket.jointGroup.parts;
    std::ranges::reverse(parts);  // else the cabin stays the old rocket
    // Moves the cabin into a new rocket, as the next check confirms. That piece has to take over
    // hasFlown, or its crew would look as if it still waited on a pad.
    JointGroup::SplitRocket(rocket, {{}, parts});
    EXPECT_TRUE(CrewModule::NamesAboard(rocket).empty());
    world->saves.SaveRunningWorld({.keep = true});
    roster->LoadPersistentState_ForBuild();
    EXPECT_TRUE(roster->GetAstronautCrew(name)) << "a piece of what has flown waits on no pad";
}

TEST_F(AstronautManagerTest, SaysWhereTheyAre) {
    TrackerState onMoon, inOrbit;
    onMoon.planetName = "Moon";
    onMoon.landed = true;
    inOrbit.planetName = "Earth";
    inOrbit.orbitState = OrbitState::Low;
    const struct {
        AstronautState state;
        // Refers to the trackers above. The empty one made for the last case lives as long as the
        // table.
        const TrackerState& tracker;
        std::string text;
    } cases[] = {
        {AstronautState::EVA, onMoon, "Performing a spacewalk on Moon"},
        {AstronautState::EVA, inOrbit, "Performing a spacewalk in Low Earth orbit"},
        {AstronautState::CrewWorld, onMoon, "In flight on Moon"},
        {AstronautState::CrewWorld, inOrbit, "In flight in Low Earth orbit"},
        {AstronautState::Deceased, {}, "Deceased"},
    };
    for (const auto& [state, tracker, text] : cases)
        EXPECT_EQ(AstronautManager::GetAstronautStateText(state, false, tracker), text);
}

TEST_F(AstronautManagerTest, LivesWithOddRosters) {
    GameSave save = *world->saves.TryLoadWorldPersistent(false);
    AstronautRegisterEntry twin = save.astronautRegistry.front();
    twin.suitID = "Swimsuit";
    save.astronautRegistry.push_back(twin);
    GameSave::Load(save, false);
    // The four of the save and the twin: loading keeps both entries of the same name.
    EXPECT_EQ(roster->astronautRegistry.size(), 5u);
    // A suit that does not exist falls back to the first in the list.
    EXPECT_EQ(roster->suits.GetSuit("Swimsuit").suitID, roster->suits.suits.front().suitID);
    roster->DischargeAstronaut(twin.astronautName);
    EXPECT_EQ(roster->astronautRegistry.size(), 3u) << "all of that name go";
}

TEST_F(AstronautManagerTest, NeverWritesOverAWorldThatCannotBeRead) {
    // JSON that breaks off after a key cannot be parsed. The same text must still be there at the
    // end, which proves that the attempt wrote nothing.
    world->file().WriteText("{\"worldTime\":");
    world->saves.OnWorldExit();
    EXPECT_THAT(Create("Ada"), testing::StartsWith("This change to the astronauts can't be saved"));
    EXPECT_EQ(world->file().ReadText(), "{\"worldTime\":");
}
