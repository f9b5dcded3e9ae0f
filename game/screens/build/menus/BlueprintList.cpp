/*
 * Connects the list of saves to the building bay and to the blueprints on disk. Saving writes a
 * picture and the build; loading reads and checks the chosen blueprint first, then keeps the
 * present build, and only then replaces it. Thus a blueprint that fails the checks leaves the bay
 * as it was.
 */
#include "game/screens/build/menus/BlueprintList.h"

#include "engine/log/Log.h"
#include "game/screens/build/BuildInBay.h"
#include "game/screens/build/BuildManager.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/menus/BlueprintIconCapture.h"
#include "game/ships/blueprint/BlueprintName.h"
#include "game/ships/saves/Blueprints.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/dialogs/TextPopupMenu.h"
#include "game/tools/ui/dialogs/TryOrTell.h"

Caption BlueprintList::Title() const { return Loc::Blueprints; }
Caption BlueprintList::SaveTitle() const { return Loc::Save_Blueprint; }
Caption BlueprintList::DeleteQuestion() const { return Loc::Delete_Blueprint; }
OrderedFolder BlueprintList::GetOrderedFolder() const { return Blueprints::All(); }
FilePath BlueprintList::GetThumbnailFile(const std::string& name) const { return Blueprints::IconOf(name); }

std::string BlueprintList::ShownName(const std::string& name) const { return ShownBlueprintName(name); }

void BlueprintList::Save(const std::string& wanted) {
    if (!BuildManager::main->builder->build_Holder.HasNodes()) return MsgDrawer::ShowMsg(Loc::Nothing_To_Save());
    SaveUnder(wanted, Loc::Unnamed_Blueprint(), Loc::Blueprint_Already_Exists, WriteBlueprint);
}

void BlueprintList::WriteBlueprint(const std::string& name) {
    BlueprintIconCapture::CaptureRocket(name, Blueprints::IconOf(name));
    JsonWrapper::Save(Blueprints::FileOf(name), BuildInBay::Create(name), false);
    // Set only after both files are written, so if one throws, the bay keeps the name it had.
    BuildManager::main->saveName = name;
    MsgDrawer::ShowMsg(Loc::Saving().ToString() + "...");
}

bool BlueprintList::KeepBuild() {
    BuildManager& bay = *BuildManager::main;
    // Done before the build is recorded, so that nothing is still in hand when it is kept and
    // replaced.
    bay.builder->PutDown();
    const BuildSave build = BuildInBay::Create(bay.saveName);
    // With no part or just one there is nothing to keep, which counts as success: the caller may
    // go on.
    if (build.parts.size() < 2) return true;
    return TryOrTell([&] {
        const std::string name = Blueprints::Keep(build);
        // An empty name means that no new blueprint was made, so there is no picture to take and
        // nothing to tell.
        if (name.empty()) return;
        BlueprintIconCapture::CaptureRocket(name, Blueprints::IconOf(name));
        MsgDrawer::ShowMsg(Loc::Build_Kept_As_Blueprint().Inject(name, "name"));
    });
}

void BlueprintList::Load(const std::string& name) {
    const auto save = JsonWrapper::TryLoad<BuildSave>(Blueprints::FileOf(name));
    try {
        // Thrown here so that an unreadable file is logged and shown by the same handler as a
        // failed check or load.
        if (!save) throw std::runtime_error("it can't be read");
        BuildInBay::CheckForBay(*save);
        // No message here, as KeepBuild has already told the player. The bay stays untouched.
        if (!KeepBuild()) return;
        BuildInBay::Load(*save);
    } catch (const std::exception& problem) {
        Log::Error("blueprint \"" + name + "\": " + problem.what());
        TextPopupMenu::ShowText(Loc::Failed_To_Load_Blueprint().ToString() + "\n" + BuildInBay::ReasonFor(problem) +
                                "\n" + Blueprints::FileOf(name).GetNormalizedPath());
    }
}

void BlueprintList::Rename(const std::string& oldName, const std::string& wanted) {
    if (const auto name = NewNameFor(oldName, wanted, Loc::Unnamed_Blueprint())) Blueprints::Rename(oldName, *name);
}

void BlueprintList::Delete(const std::string& name) { Blueprints::Delete(name); }
