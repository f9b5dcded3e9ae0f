#include "game/ships/saves/menus/QuicksaveList.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "game/ships/logbook/BranchManager.h"
#include "game/ships/logbook/FlightLogs.h"
#include "game/ships/players/Player.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/saves/GameSave.h"
#include "game/ships/saves/LocalTicks.h"
#include "game/ships/saves/OpeningSaves.h"
#include "game/ships/saves/PersistentSaves.h"
#include "game/ships/saves/RevertBackups.h"
#include "game/ships/saves/WorldSession.h"
#include "game/ships/saves/menus/QuickSaveHeader.h"
#include "game/ships/saves/menus/SaveLoadMenu.h"
#include "game/ships/saves/menus/ScreenshotCapture.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/dialogs/ConfirmMenu.h"
#include "game/tools/ui/dialogs/TextPopupMenu.h"
#include "game/tools/ui/dialogs/TryOrTell.h"

namespace {
constexpr double look = 30;  // seconds for which he only looks at a quicksave

const WorldFolder& World() { return *WorldSession::main->reference; }

// The save first: on a full disk the header still tells of the old one.
void Write(const std::string& name, const GameSave& save, const QuickSaveHeader& header) {
    JsonWrapper::Save(World().GetQuicksavePath(name), save, false);
    JsonWrapper::Save(World().GetQuicksaveHeaderPath(name), header, false);
}

// Of whoever was flown when it was saved
TrackerState StateOfPlayer(const GameSave& save) {
    for (std::size_t i = 0; i < save.rocketSaves.size(); ++i)
        if (save.playerAddress == "rocket:" + std::to_string(i)) return save.rocketSaves[i].trackerState;
    return {};
}

// Nothing has happened to him since then.
bool IsAsIn(const GameSave& save, const Player& player) {
    const int id = player.object().Get<FlightLogs>()->branch;
    const Branch *now = BranchManager::OfFlight().branches.Find(id), *then = save.branches.Find(id);
    return now && then && now->startTime == then->startTime && now->events.size() == then->events.size();
}

// Not only wrecks and flags, or ships far away that are in the other save as well
bool IsAnyoneLeftToFly(const GameSave& other) {
    return std::ranges::any_of(WorldSimulation::main->players(), [&](const Player* player) {
        const bool canBeFlown = player->Kind() == PlayerType::Rocket || player->Kind() == PlayerType::Astronaut;
        return canBeFlown && player->IsAlive() && (player->IsPlayer() || player->IsLoaded() || !IsAsIn(other, *player));
    });
}

// Whoever chose the wrong save, or forgot how far he had come, finds his flight at the end of the list. Many load the
// same save again and again: of short tries the last one is enough, and who loads one save after the other only looks
// for the right one. But a flight that took minutes, and left more than wrecks, gets a place of its own before another
// one takes that at the end. So does the one he goes back to: he may need it again. False: there is nothing new to
// keep.
bool KeepFlightLeft(const std::string& loaded, const GameSave& save) {
    WorldState& state = WorldSession::main->state;
    if (!GameSave::CanCreate() || state.sinceLoading < look) return false;
    const std::string name = QuicksaveList::flightLeft;
    if (loaded == name || state.isLongFlightLeft) QuicksaveList().Rename(name, QuicksaveList::BackupName());
    Write(name, GameSave::Create(), QuickSaveHeader::Create());
    state.isLongFlightLeft = state.sinceLoading >= state.longTry && IsAnyoneLeftToFly(save);
    OrderedFolder order = QuicksaveList().GetOrderedFolder();
    order.MoveEntry(name, int(order.GetEntries().size()) - 1);
    return true;
}
}

// The list

Caption QuicksaveList::Title() const { return Loc::Quicksaves; }
Caption QuicksaveList::SaveTitle() const { return Loc::Create_Quick_Save; }
Caption QuicksaveList::DeleteQuestion() const { return Loc::Delete_Quicksave; }

OrderedFolder QuicksaveList::GetOrderedFolder() const {
    const FolderPath folder = World().GetQuicksavesFolder().CreateFolder();
    return {folder, folder.GetFiles()};
}

FilePath QuicksaveList::GetThumbnailFile(const std::string& name) const {
    return World().GetQuicksaveThumbnailPath(name);
}

std::string QuicksaveList::ShownName(const std::string& name) const {
    return name == flightLeft ? Loc::Flight_Before_Loading().ToString() : name;
}

ISaveListSource::Details QuicksaveList::GetDetails(const std::string& name) const {
    const auto header = QuickSaveHeader::Load(name);
    return header ? Details{header->GetAge(), header->trackerState.GetStatusText()} : Details();
}

// Saving

void QuicksaveList::AskForName() {
    const Player* player = PlayerController::ActivePlayer();
    const std::string name = player ? player->GetCustomOrDisplayName() : Loc::Unnamed_Quicksave().ToString();
    TryOrTell([&] {
        const std::string unused = QuicksaveList().GetOrderedFolder().GetUniqueEntryName(name);
        SaveLoadMenu::main->OpenSaveMenu(unused, true);
    });
}

void QuicksaveList::Save(const std::string& wanted) {
    SaveUnder(wanted, Loc::Unnamed_Quicksave(), Loc::QuickSave_Already_Exists, WriteQuicksave);
}

void QuicksaveList::WriteQuicksave(const std::string& name) {
    Write(name, GameSave::Create(), QuickSaveHeader::Create());
    double& sinceLoading = WorldSession::main->state.sinceLoading;
    sinceLoading = std::min(sinceLoading, look);  // a try begins here, too
    ScreenshotCapture::Capture(name, World().GetQuicksaveThumbnailPath(name));
    MsgDrawer::ShowMsg(Loc::Saving().ToString() + "...");
}

void QuicksaveList::KeepSave(const std::string& name, const GameSave& save) {
    QuickSaveHeader header = QuickSaveHeader::Create();
    header.trackerState = StateOfPlayer(save);
    Write(name, save, header);
}

bool QuicksaveList::HasAny() {
    try {
        const FolderPath folder = World().GetQuicksavesFolder();
        return folder.FolderExists() && !OrderedFolder(folder, folder.GetFiles()).GetEntries().empty();
    } catch (const std::exception&) { return true; }
}

std::string QuicksaveList::BackupName() {
    const std::string ticks = std::to_string(LocalTicks());
    return QuicksaveList().GetOrderedFolder().GetUniqueEntryName("backup-" + ticks.substr(ticks.size() - 4));
}

// The others

void QuicksaveList::Load(const std::string& name) {
    const FilePath file = World().GetQuicksavePath(name);
    const auto save = JsonWrapper::TryLoad<GameSave>(file);
    if (!save) {
        Log::Error("Failed to load quicksave");
        return TextPopupMenu::ShowText(Loc::Failed_To_Load_Quicksave().ToString() + "\n" + file.GetNormalizedPath());
    }
    const auto load = [save, name](bool isKept) {
        if (!OpeningSaves::TryLoadIntoFlight(*save)) return;
        const bool wasLook = name == flightLeft && !isKept;  // he flies on where he was before it
        WorldSession::main->state.sinceLoading = wasLook ? look : 0;
        RevertBackups::KeepOnlyThoseTo(*save);
        PersistentSaves::main->SaveRunningWorld({});  // with what the world's state now says of it
        if (isKept) MsgDrawer::ShowMsg(Loc::Quicksaves().ToString() + ": " + Loc::Flight_Before_Loading().ToString());
    };
    const auto keepAndLoad = [load, save, name](HeightmapChangeChoice) {
        bool isKept = false;
        try {
            isKept = KeepFlightLeft(name, *save);
        } catch (const std::exception& problem) {
            Log::Error(problem.what());
            return ConfirmMenu::Open({.text = Loc::Nothing_Can_Be_Saved().Inject(problem.what(), "reason").ToString(),
                                      .confirmText = Loc::Load,
                                      .confirmAction = [load] { load(false); },
                                      .purpose = Make::Destroys});
        }
        load(isKept);
    };
    OpeningSaves::CheckHeightmapChange(*save, keepAndLoad, {});
}

void QuicksaveList::Rename(const std::string& oldName, const std::string& wanted) {
    const auto name = NewNameFor(oldName, wanted, Loc::Unnamed_Quicksave());
    if (!name) return;
    OrderedFolder order = GetOrderedFolder();
    // The save last: a quicksave is in the list when that is there.
    for (const auto path : {&WorldFolder::GetQuicksaveThumbnailPath, &WorldFolder::GetQuicksaveHeaderPath,
                            &WorldFolder::GetQuicksavePath})
        if (const FilePath file = (World().*path)(oldName); file.FileExists()) file.MoveTo((World().*path)(*name));
    order.RenameEntry(oldName, *name);
}

void QuicksaveList::Delete(const std::string& name) {
    OrderedFolder order = GetOrderedFolder();
    World().GetQuicksavePath(name).DeleteFile();
    World().GetQuicksaveHeaderPath(name).DeleteFile();
    World().GetQuicksaveThumbnailPath(name).DeleteFile();
    order.RemoveEntry(name);
}
