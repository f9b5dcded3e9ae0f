#include "game/ships/saves/ReadyRockets.h"

#include "engine/files/Files.h"
#include "engine/log/Log.h"
#include "game/tools/core/files/StorageRoots.h"

void ReadyRockets::PutOutForNewPlayers() try {
    const FolderPath blueprints = StorageRoots::GetBlueprintsFolder(), icons = StorageRoots::GetBlueprintIconsFolder();
    if (blueprints.FolderExists()) return;
    for (const FilePath& file : FolderPath((Files::Content() / "blueprints").string()).GetFiles()) {
        const FolderPath& folder = file.GetExtension() == "png" ? icons : blueprints;
        folder.CreateFolder().GetFile(file.GetFileName()).WriteText(file.ReadText());
    }
} catch (const std::exception& problem) { Log::Warning(std::string("No ready-made rockets: ") + problem.what()); }
