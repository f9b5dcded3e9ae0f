// A world on disk, known by its name. Asking for a path makes and opens nothing.
//
//   WorldSettings.json  WorldState.json  CheatsState.json          the world itself
//   Game_Persistent.json  Blueprint_Persistent.json  Revert_Launch.json  Revert_Launch_Build.json
//   Revert_Stack/  Quicksaves/  QuicksaveHeaders/  Notifications/
#pragma once

#include "game/ships/saves/WorldState.h"
#include "game/tools/core/files/FolderPath.h"
#include "game/tools/settings/CheatsState.h"

class WorldFolder {
public:
    explicit WorldFolder(std::string worldName) : worldName(std::move(worldName)) {}
    std::string worldName;

    FolderPath GetFolderPath() const;
    void Delete() const;  // all of it, or nothing when the program ends meanwhile

    // The world itself. Missing or broken: a new record, and the file stays as it is. Throws when the disk refuses it.
    WorldSettings LoadWorldSettings() const;
    CheatsState LoadCheatsState() const;
    WorldState LoadWorldState() const;
    void SaveWorldSettings(const WorldSettings& settings) const;
    void SaveCheatsState(const CheatsState& cheats) const;
    void SaveWorldState(const WorldState& state) const;  // in the background: it is written every few seconds

    FilePath GetWorldSettingsPath() const { return File("WorldSettings.json"); }
    FilePath GetCheatsStatePath() const { return File("CheatsState.json"); }
    FilePath GetWorldStatePath() const { return File("WorldState.json"); }

    std::string PlaceOf(const std::string& file) const { return File(file).GetNormalizedPath(); }  // for the player

    // Its saves
    FilePath GetGamePersistentPath() const { return File("Game_Persistent.json"); }
    FilePath GetBlueprintPersistentPath() const { return File("Blueprint_Persistent.json"); }
    FilePath GetRevertLaunchPath() const { return File("Revert_Launch.json"); }
    FilePath GetRevertLaunchBuildPath() const { return File("Revert_Launch_Build.json"); }
    FolderPath GetRevertStackFolder() const { return Folder("Revert_Stack"); }
    FolderPath GetQuicksavesFolder() const { return Folder("Quicksaves"); }
    FolderPath GetQuicksaveHeadersFolder() const { return Folder("QuicksaveHeaders"); }
    FilePath GetQuicksavePath(const std::string& name) const { return File("Quicksaves/" + name + ".json"); }
    FilePath GetQuicksaveHeaderPath(const std::string& name) const {
        return File("QuicksaveHeaders/" + name + ".json");
    }
    FilePath GetQuicksaveThumbnailPath(const std::string& name) const {
        return File("QuicksaveHeaders/" + name + ".jpg");
    }

private:
    FilePath File(const std::string& name) const { return GetFolderPath().GetFile(name); }
    FolderPath Folder(const std::string& name) const { return GetFolderPath().GetFolder(name); }
};
