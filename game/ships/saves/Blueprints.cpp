/*
 * Keeps each blueprint as a build file and a picture that share one name, with the player's order
 * beside them. Every call reads the folder anew, so no list is held in between. A change has to
 * reach both files and the order, or they stop matching.
 */
#include "game/ships/saves/Blueprints.h"

#include "game/ships/blueprint/BuildSave.h"
#include "game/tools/core/files/FileNameRules.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/localisation/Loc.h"

OrderedFolder Blueprints::All() {
    const FolderPath folder = StorageRoots::GetBlueprintsFolder().CreateFolder();
    return {folder, folder.GetFiles()};
}

FilePath Blueprints::FileOf(const std::string& name) {
    return StorageRoots::GetBlueprintsFolder().GetFile(name + ".json");
}
FilePath Blueprints::IconOf(const std::string& name) {
    return StorageRoots::GetBlueprintIconsFolder().GetFile(name + ".png");
}

std::string Blueprints::Keep(BuildSave build) {
    const OrderedFolder all = All();
    // A file that can't be loaded counts as a different rocket and doesn't stop the search.
    for (const std::string& name : all.GetEntries())
        if (const auto known = JsonWrapper::TryLoad<BuildSave>(FileOf(name)); known && known->IsSameRocket(build))
            return "";
    const std::string name =
        all.GetUniqueEntryName(FileNameRules::GetValidName(build.saveName.value_or(""), Loc::Unnamed_Blueprint()));
    // The build carries the name that it got, so the record and its file agree.
    build.saveName = name;
    JsonWrapper::Save(FileOf(name), build, false);
    return name;
}

void Blueprints::Rename(const std::string& oldName, const std::string& newName) {
    // The order is read while the files still have the old name, which RenameEntry then replaces.
    OrderedFolder order = All();
    for (const auto path : {IconOf, FileOf})
        if (path(oldName).FileExists()) path(oldName).MoveTo(path(newName));
    order.RenameEntry(oldName, newName);
}

void Blueprints::Delete(const std::string& name) {
    OrderedFolder order = All();
    FileOf(name).DeleteFile();
    IconOf(name).DeleteFile();
    order.RemoveEntry(name);
}
