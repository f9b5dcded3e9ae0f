/*
 * Opens and closes worlds and keeps the records of the open one in memory. EnterWorld loads them
 * and sets `reference` last; CloseWorld clears everything again, and ExitWorld notes the time of
 * playing before that. While a world is open, OnFrame counts the play since the last loading and a
 * background task writes the state every ten seconds. The solar system belongs to the session and
 * outlasts the worlds.
 */
#include "game/ships/saves/WorldSession.h"

#include "engine/files/Files.h"
#include "engine/log/Log.h"
#include "game/ships/saves/GameSave.h"
#include "game/ships/saves/LocalTicks.h"
#include "game/ships/saves/PersistentSaves.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/terrain/heights/PlanetTerrain.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/core/files/FileNameRules.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/scenes/SceneLoader.h"

COMPONENT(WorldSession)

namespace {
constexpr double tick = 10;  // seconds between two notes of the playing time

// It is written again soon: what can't be read is set aside first.
WorldState LoadState(const WorldFolder& world) {
    const FilePath file = world.GetWorldStatePath();
    if (auto state = JsonWrapper::Load<WorldState>(file)) return *state;
    // Moved away, the broken file can't be overwritten by the next note of the playing time. A
    // missing file simply gives a new state.
    if (file.FileExists()) file.MoveTo(FileNameRules::PlaceForBroken(file));
    return {};
}
}

WorldSession::WorldSession() {
    main = this;
    SceneLoader::onOldSceneGone.Add(this, [this](SceneType next) {
        if (next == SceneType::Home) ExitWorld();
    });
}
WorldSession::~WorldSession() {
    // `cheats` refers to the global CheatsState::current, which outlives this object and would
    // otherwise keep the cheats of the last world.
    cheats = {};
    // Another planetarium may have been put there meanwhile; that one is left alone.
    if (Planetarium::main == planetarium.get()) Planetarium::main = nullptr;
}

void WorldSession::EnterWorld(const std::string& name, bool stayInScene) {
    // From here until `reference` is set no world is open. If a file can't be loaded and this
    // throws, nothing is written into either world.
    if (reference) CloseWorld();
    const WorldFolder world(name);
    settings = world.LoadWorldSettings();
    cheats = world.LoadCheatsState();
    state = LoadState(world);
    reference = world;  // all of it can be read
    StorageRoots::openWorld = world.GetFolderPath();
    if (stayInScene) return;
    SceneLoader::main->LoadHubScene();
    PersistentSaves::main->Preload_WorldPersistent();
    PersistentSaves::main->Preload_BuildSavePersistent();
}

void WorldSession::ExitWorld() {
    // Zero seconds add no playtime, but stamp the date and write `sinceLoading`. This needs
    // `reference`, so it comes before CloseWorld.
    if (reference) NotePlayed(0);
    CloseWorld();
}

void WorldSession::CloseWorld() {
    reference.reset();
    StorageRoots::openWorld.reset();
    settings = {};
    cheats = {};
    state = {};
    // The saves may be gone already when the program ends.
    if (PersistentSaves::main) PersistentSaves::main->OnWorldExit();
}

void WorldSession::EnterFirstWorld() {
    StartPlanetarium();
    const FolderPath worlds = StorageRoots::GetWorldsFolder();
    const auto folders = worlds.FolderExists() ? worlds.GetFolders() : std::vector<FolderPath>();
    // The list was read before this, so it is still empty below and the same name is opened.
    if (folders.empty()) CreateWorld("New World");
    EnterWorld(folders.empty() ? "New World" : folders.front().GetFolderName(), true);
}

void WorldSession::CreateWorld(const std::string& name, const WorldSettings& settings, const CheatsState& cheats,
                               const WorldState& state) {
    const WorldFolder world(name);
    try {
        // The settings go first, and a failure here is turned into a message that names the folder
        // of the worlds. Errors from the cheats pass through as they are; the state is written in
        // the background.
        world.SaveWorldSettings(settings);
    } catch (const std::exception& problem) {
        Log::Warning(problem.what());
        const std::string folder = world.GetFolderPath().GetParentFolder().GetNormalizedPath();
        throw std::runtime_error(Loc::World_Cannot_Be_Made().Inject(folder, "folder"));
    }
    world.SaveCheatsState(cheats);
    world.SaveWorldState(state);
}

void WorldSession::StartPlanetarium() {
    if (Planetarium::main) return;
    planetarium = std::make_unique<Planetarium>(Files::Content() / "planets");
    // The terrain is set up before others can find the planetarium through `main`.
    PlanetTerrain::SetUp(*planetarium);
    Planetarium::main = planetarium.get();
}

void WorldSession::OnStart() { Start(CountPlaytime()); }

void WorldSession::OnFrame() {
    // Counted in memory; it reaches the disk with the next NotePlayed.
    if (GameSave::CanCreate()) state.sinceLoading += TimewarpManager::UnscaledGameDeltaTime();
}

// Stands still with the game while that is paused.
Task<> WorldSession::CountPlaytime() {
    // Runs as long as the session does, and passes over the ticks at which no world is open.
    for (;;) {
        co_await Seconds(tick);
        if (reference) NotePlayed(tick);
    }
}

// A world must be open: `reference` is used without a check.
void WorldSession::NotePlayed(double seconds) {
    state.lastPlayedTicks = LocalTicks();
    state.playtimeSeconds += seconds;
    reference->SaveWorldState(state);
}
