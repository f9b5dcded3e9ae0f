/*
 * Keeps each blueprint as a .json build and a .png picture in two folders, joined only by their
 * common name, while an OrderedFolder holds the order of the list. Saving hands WriteBlueprint to
 * SaveUnder along with the wanted name; loading puts the stored build into the building bay.
 * Renaming and deleting have to deal with both files and the order, or they fall apart.
 */
#include "game/saves/menus/BlueprintList.h"

#include "engine/log/Log.h"
#include "game/blueprint/BuildSave.h"
#include "game/build/BuildManager.h"
#include "game/build/PartBuilder.h"
#include "game/core/files/FileNameRules.h"
#include "game/core/files/JsonWrapper.h"
#include "game/core/files/StorageRoots.h"
#include "game/localisation/Loc.h"
#include "game/saves/menus/BlueprintIconCapture.h"
#include "game/ui/MsgDrawer.h"

FilePath BlueprintList::GetBlueprintFile(const std::string& name) {
    return StorageRoots::GetBlueprintsFolder().GetFile(name + ".json");
}
FilePath BlueprintList::GetIconFile(const std::string& name) {
    return StorageRoots::GetBlueprintIconsFolder().GetFile(name + ".png");
}

Caption BlueprintList::Title() const { return Loc::Blueprints; }
Caption BlueprintList::SaveTitle() const { return Loc::Save_Blueprint; }
Caption BlueprintList::DeleteQuestion() const { return Loc::Delete_Blueprint; }
FilePath BlueprintList::GetThumbnailFile(const std::string& name) const { return GetIconFile(name); }

OrderedFolder BlueprintList::GetOrderedFolder() const {
    const FolderPath folder = StorageRoots::GetBlueprintsFolder().CreateFolder();
    return {folder, folder.GetFiles()};
}

void BlueprintList::Save(const std::string& wanted) {
    // Only build_Holder counts here. When it is empty, the player gets a message and no file is
    // touched.
    if (!BuildManager::main->builder->build_Holder.HasNodes()) return MsgDrawer::ShowMsg(Loc::Nothing_To_Save());
    SaveUnder(wanted, Loc::Unnamed_Blueprint(), Loc::Blueprint_Already_Exists, WriteBlueprint);
}

void BlueprintList::WriteBlueprint(const std::string& name) {
    BlueprintIconCapture::CaptureRocket(name, GetIconFile(name));
    JsonWrapper::Save(GetBlueprintFile(name), BuildSave::Create(name), false);
    // Set after the build is written: if writing throws, the bay keeps the name it had.
    BuildManager::main->saveName = name;
    MsgDrawer::ShowMsg(Loc::Saving().ToString() + "...");
}

// The name is made valid, then unique in the folder, so no other blueprint is overwritten. No
// picture is taken, so such a blueprint has only its .json.
std::string BlueprintList::KeepBuild(const BuildSave& build) {
    const std::string name = BlueprintList().GetOrderedFolder().GetUniqueEntryName(
        FileNameRules::GetValidName(build.saveName.value_or(""), Loc::Unnamed_Blueprint()));
    JsonWrapper::Save(GetBlueprintFile(name), build, false);
    return name;
}

void BlueprintList::Load(const std::string& name) {
    const auto save = JsonWrapper::TryLoad<BuildSave>(GetBlueprintFile(name));
    try {
        // Thrown so that an unreadable file ends in the same log line and message as a build that
        // fails in BuildSave::Load. The selection is still untouched at this point.
        if (!save) throw std::runtime_error("it can't be read");
        BuildManager::main->builder->ClearSelected();
        BuildSave::Load(*save);
    } catch (const std::exception& problem) {
        Log::Error("blueprint \"" + name + "\": " + problem.what());
        MsgDrawer::ShowMsg(Loc::Failed_To_Load_Blueprint().ToString() + "\n" + BuildSave::ReasonFor(problem));
    }
}

void BlueprintList::Rename(const std::string& oldName, const std::string& wanted) {
    const auto name = NewNameFor(oldName, wanted, Loc::Unnamed_Blueprint());
    if (!name) return;
    // Listed before the files move, while the folder still holds oldName, which RenameEntry looks
    // for.
    OrderedFolder order = GetOrderedFolder();
    // A missing file is skipped, so a blueprint without a picture can be renamed too.
    for (const auto path : {GetIconFile, GetBlueprintFile})
        if (path(oldName).FileExists()) path(oldName).MoveTo(path(*name));
    order.RenameEntry(oldName, *name);
}

void BlueprintList::Delete(const std::string& name) {
    OrderedFolder order = GetOrderedFolder();
    GetBlueprintFile(name).DeleteFile();
    GetIconFile(name).DeleteFile();
    order.RemoveEntry(name);
}
