// A flight in an open world on disk. A second one with the same name finds what the first one saved.
//
//   std::optional<SavedWorld> world(std::in_place);
//   world->Launch("First orbit");
//   world->saves.SaveRunningWorld({});
//   world.reset(), world.emplace();   // quit and start again
#pragma once

#include "game/ships/astronauts/AstronautManager.h"
#include "game/ships/saves/GameSave.h"
#include "game/ships/saves/PersistentSaves.h"
#include "game/ships/saves/WorldSession.h"
#include "game/tools/core/files/StorageRoots.h"
#include "tests/game/ships/TestWorld.h"

class SavedWorld : public TestWorld {
public:
    enum class Begin { InFlight, OnDisk };
    explicit SavedWorld(const std::string& name = "Test", Begin begin = Begin::InFlight) {
        session.EnterWorld(name, true);
        if (begin == Begin::InFlight) GameSave::Load(*saves.TryLoadWorldPersistent(false), false);
    }
    Rocket& rocket() { return *WorldSimulation::main->rockets().at(0); }
    FilePath file() { return session.reference->GetGamePersistentPath(); }

    AstronautManager& roster = scene.Add("roster").Add<AstronautManager>();
    PersistentSaves& saves = scene.Add("saves").Add<PersistentSaves>();
    WorldSession& session = scene.Add("session").Add<WorldSession>();
};

// Each test has worlds of its own.
class SavesTest : public testing::Test {
protected:
    ~SavesTest() override { StorageRoots::GetSavingFolder().DeleteFolder(); }
};
