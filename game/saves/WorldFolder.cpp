/*
 * Reads and writes the settings, cheats and state of one world, each under its own path in the
 * world's folder. A part that cannot be loaded comes back with its default values instead of an
 * error.
 */
#include "game/saves/WorldFolder.h"

#include "game/core/files/JsonWrapper.h"
#include "game/core/files/StorageRoots.h"

FolderPath WorldFolder::GetFolderPath() const { return StorageRoots::GetWorldsFolder().GetFolder(worldName); }

WorldSettings WorldFolder::LoadWorldSettings() const {
    return JsonWrapper::TryLoad<WorldSettings>(GetWorldSettingsPath()).value_or(WorldSettings());
}
CheatsState WorldFolder::LoadCheatsState() const {
    return JsonWrapper::TryLoad<CheatsState>(GetCheatsStatePath()).value_or(CheatsState());
}
WorldState WorldFolder::LoadWorldState() const {
    return JsonWrapper::TryLoad<WorldState>(GetWorldStatePath()).value_or(WorldState());
}

void WorldFolder::SaveWorldSettings(const WorldSettings& settings) const {
    JsonWrapper::Save(GetWorldSettingsPath(), settings, false);
}
void WorldFolder::SaveCheatsState(const CheatsState& cheats) const {
    JsonWrapper::Save(GetCheatsStatePath(), cheats, false);
}
void WorldFolder::SaveWorldState(const WorldState& state) const {
    // Unlike the other two, this goes through SaveAsync, so do not count on the file being
    // complete on return.
    JsonWrapper::SaveAsync(GetWorldStatePath(), state, false);
}
