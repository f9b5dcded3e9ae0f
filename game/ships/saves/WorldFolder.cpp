#include "game/ships/saves/WorldFolder.h"

#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/core/files/StorageRoots.h"

FolderPath WorldFolder::GetFolderPath() const { return StorageRoots::GetWorldsFolder().GetFolder(worldName); }

// Half a world would look like a new one: it leaves the list in one step, then its files go.
void WorldFolder::Delete() const {
    const FolderPath leaving = StorageRoots::GetSavingFolder().GetFolder("Deleted");
    leaving.DeleteFolder();  // what an earlier end left behind
    leaving.CreateFolder();
    GetFolderPath().MoveTo(leaving.GetFolder(worldName));
    leaving.DeleteFolder();
}

WorldSettings WorldFolder::LoadWorldSettings() const {
    return JsonWrapper::Load<WorldSettings>(GetWorldSettingsPath()).value_or(WorldSettings());
}
CheatsState WorldFolder::LoadCheatsState() const {
    return JsonWrapper::Load<CheatsState>(GetCheatsStatePath()).value_or(CheatsState());
}
WorldState WorldFolder::LoadWorldState() const {
    return JsonWrapper::Load<WorldState>(GetWorldStatePath()).value_or(WorldState());
}

void WorldFolder::SaveWorldSettings(const WorldSettings& settings) const {
    JsonWrapper::Save(GetWorldSettingsPath(), settings, false);
}
void WorldFolder::SaveCheatsState(const CheatsState& cheats) const {
    JsonWrapper::Save(GetCheatsStatePath(), cheats, false);
}
void WorldFolder::SaveWorldState(const WorldState& state) const {
    JsonWrapper::SaveAsync(GetWorldStatePath(), state, false);
}
