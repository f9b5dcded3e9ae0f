// A whole flight world in one record: the persistent save, the way back to the launch, every quicksave.
// It shares nothing with the running world, so it may be written or kept while that flies on.
#pragma once

#include "engine/scene/Event.h"
#include "game/ships/blueprint/CameraSave.h"
#include "game/ships/logbook/Branches.h"
#include "game/ships/saves/PlayerSaves.h"
#include "game/ships/saves/RocketSave.h"

struct GameSave {
    double worldTime = 0;         // seconds
    std::int64_t wayBack = 0;     // when the newest one was saved: see RevertBackups.h
    std::int64_t lastLaunch = 0;  // when that was: other tries have launches of their own

    // View. Addresses: see PlayerAddress.h
    std::optional<LocationSave> viewLocation_Backup;  // where to look when the player can't be found
    std::optional<std::string> playerAddress;
    std::optional<std::string> leftForDebrisAddress;  // who waits for the player
    CameraSave worldCamera;
    Vector2 worldCameraFraming{0};
    bool mapMode = false;
    std::optional<std::string> mapFocusAddress;
    CameraSave mapCamera;
    std::optional<std::string> targetAddress;
    bool isTargetRelative = false;  // the player's directions count against it
    int terrainMip = 0;             // quality of the ground that landed things rest on

    // Who and what there is
    std::vector<AstronautRegisterEntry> astronautRegistry;
    std::vector<CrewWorldSave_ReadOnly> crewWorld_ReadOnly;
    std::vector<RocketSave> rocketSaves;  // in the order of the world, as addresses count them
    std::vector<Astronaut_EVA_Save> astronauts_EVA;
    std::vector<FlagSave> flags;
    Branches branches;  // of the flight logs

    // The running world. Throws unless that was loaded whole: half a world must never replace a whole one.
    static GameSave Create();
    static bool CanCreate();
    // Replaces the running world. Throws with the reason when a part of the save can't be brought back.
    static void Load(GameSave save, bool resetView);
    // A world that nobody has played yet. Any thread may ask.
    static GameSave CreateNewWorld();
    void ResetView();  // to the launch pads
    bool HasPlayers() const { return !rocketSaves.empty() || !astronauts_EVA.empty() || !flags.empty(); }
    // Throws for what no game reaches, and what would keep this one busy for ever.
    void Check() const;
    // A damaged list may hold a rocket again and again, all in one place: they would burst apart. True if there were
    // some.
    bool DropRepeatedRockets();
    void DropLostAstronauts();  // the dead, and who is there twice

    // The flight scene's share of both: cameras, map and navigation target.
    static inline Event<GameSave&> onCreate;
    static inline Event<const GameSave&> onLoad;  // the vessels are there by then

    FIELDS(GameSave, worldTime, wayBack, lastLaunch, viewLocation_Backup, playerAddress, leftForDebrisAddress,
           worldCamera, worldCameraFraming, mapMode, mapFocusAddress, mapCamera, targetAddress, isTargetRelative,
           terrainMip, astronautRegistry, crewWorld_ReadOnly, rocketSaves, astronauts_EVA, flags, branches)
    static constexpr const char* needed[] = {"worldTime", "rocketSaves"};

private:
    void Renumber(const std::string& kind, const std::vector<std::optional<std::size_t>>& newNumbers);
};
template <> struct FieldForm<GameSave> : NeededFields<GameSave> {};
