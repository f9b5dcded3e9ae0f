/*
 * Holds the open world's flight, its build and the save from before the launch, in memory and on
 * disk. Flight and build are read by a worker into a shared future. Loaders take a private copy
 * out of it, and savers put the new record there, or empty it, before the background write is
 * queued. A null in the future means that there is nothing usable on disk; for the flight this
 * leads to the ways back. The futures don't know which world they belong to, so OnWorldExit has to
 * run before another world is opened.
 */
#include "game/ships/saves/PersistentSaves.h"

#include <cassert>

#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "engine/log/Log.h"
#include "engine/tasks/Task.h"
#include "game/ships/blueprint/BuildSave.h"
#include "game/ships/saves/LaunchedBuild.h"
#include "game/ships/saves/LoadedWorld.h"
#include "game/ships/saves/LocalTicks.h"
#include "game/ships/saves/RevertBackups.h"
#include "game/ships/saves/WorldSession.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/core/files/FileNameRules.h"
#include "game/tools/core/files/FolderPath.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/dialogs/TextPopupMenu.h"

COMPONENT(PersistentSaves)

namespace {
template <class T> using Read = std::shared_ptr<const T>;

// Reads in the background. Whoever asks for the result before it is there waits for it.
template <class T> std::shared_future<Read<T>> ReadLater(std::function<Read<T>()> read) {
    // The packaged_task carries whatever the read throws into the future, so a worker's exception
    // comes out at get() in the caller. A packaged_task can't be copied, but a lambda that holds
    // it by shared_ptr can.
    auto task = std::make_shared<std::packaged_task<Read<T>()>>(std::move(read));
    Tasks::OnWorker([task] { (*task)(); });
    return task->get_future().share();
}

// Ready from the start, so loaders treat a record that was just saved like one that was read. The
// result outlives the local promise.
template <class T> std::shared_future<Read<T>> AlreadyRead(Read<T> save) {
    std::promise<Read<T>> promise;
    promise.set_value(std::move(save));
    return promise.get_future().share();
}

template <class T> Read<T> Shared(std::optional<T> save) {
    return save ? std::make_shared<const T>(std::move(*save)) : nullptr;
}

// A copy, because the shared record may still be in a background write and in the preload while
// the caller changes his.
template <class T> std::unique_ptr<T> CopyOf(const Read<T>& save) {
    return save ? std::make_unique<T>(*save) : nullptr;
}

Read<GameSave> ReadFlight(const FilePath& file) {
    auto save = JsonWrapper::Load<GameSave>(file);
    // Dropping rockets changes the save in memory, and the next write would replace the file. Its
    // text is kept beside it first.
    if (save && save->DropRepeatedRockets()) FileNameRules::PlaceForBroken(file).WriteText(file.ReadText());
    return Shared(std::move(save));
}

std::string SetAside(const FilePath& broken) {
    const FilePath copy = FileNameRules::PlaceForBroken(broken);
    broken.MoveTo(copy);
    return copy.GetFileName();
}

// Call it before work goes to a worker. The readers capture the folder or path by value and so
// stay with the world that was open when they were started.
const WorldFolder& OpenWorld() {
    assert(Tasks::IsMainThread());
    if (!WorldSession::main->reference) throw std::runtime_error("No world is open.");
    return *WorldSession::main->reference;
}
}

void PersistentSaves::OnCreated() {
    // The handler can outlive this component, so it tests its Ref first. It returns true even if
    // there was nothing to save.
    Frame::quitHandlers.push_back([saves = Ref(this)] {
        if (saves) saves->SaveRunningWorld({});
        return true;
    });
}

// The flight

void PersistentSaves::Preload_WorldPersistent() {
    if (worldPreload.valid()) return;
    worldPreload = ReadLater<GameSave>([world = OpenWorld()]() -> Read<GameSave> {
        const FilePath file = world.GetGamePersistentPath();
        if (file.FileExists()) return ReadFlight(file);
        // A missing file alone doesn't prove a new world. If a launch save or a revert stack lies
        // there, the flight was lost, and null sends TryLoadWorldPersistent to the ways back
        // instead of starting afresh.
        const bool wasFlown = world.GetRevertLaunchPath().FileExists() || world.GetRevertStackFolder().FolderExists();
        return wasFlown ? nullptr : std::make_shared<const GameSave>(GameSave::CreateNewWorld());
    });
}

// Waits for the reading if it is still going on. With forgetPreload the record isn't kept for the
// next reader. Disk errors are logged and give null, but a missing world still throws, since
// Preload_WorldPersistent runs outside the try.
std::unique_ptr<GameSave> PersistentSaves::TryLoadWorldPersistent(bool forgetPreload) {
    Preload_WorldPersistent();
    const Preload<GameSave> reading = std::exchange(worldPreload, {});  // what fails is read again the next time
    try {
        auto save = CopyOf(reading.get());
        if (save && !forgetPreload) worldPreload = reading;
        return save ? std::move(save) : GoBackBeforeBrokenFlight();
    } catch (const std::exception& refusal) {
        Log::Error(refusal.what());
        return nullptr;
    }
}

// Tries the revert stack from the newest backup on, then the launch save. If neither can be read,
// a missing file gives a new world, while a broken one gives null and is left untouched.
std::unique_ptr<GameSave> PersistentSaves::GoBackBeforeBrokenFlight() {
    std::unique_ptr<GameSave> save = RevertBackups::TryLoadNewest();
    if (!save) save = TryLoadRevertToLaunch();
    const FilePath file = OpenWorld().GetGamePersistentPath(), copy = FileNameRules::PlaceForBroken(file);
    const bool isGone = !file.FileExists();
    if (!save) return isGone ? std::make_unique<GameSave>(GameSave::CreateNewWorld()) : nullptr;
    if (isGone) Log::Warning(file.GetNormalizedPath() + " is gone: the flight goes on from the save before");
    else {
        // The broken text must be copied before the save below overwrites the file. If the copy
        // fails, the exception leaves the original in place.
        copy.WriteText(file.ReadText());
        brokenFlight = copy.GetFileName();
    }
    // Written at once, not in the background: the preload is empty now, so the next reader goes to
    // this file.
    JsonWrapper::Save(file, *save, false);
    return save;
}

bool PersistentSaves::IsWorldRead() {
    Preload_WorldPersistent();
    // Waiting for zero seconds just asks for the status. A failed reading counts as ready too, and
    // its exception comes with the load.
    return worldPreload.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

void PersistentSaves::TellOfBrokenFlight() {
    const std::string broken = TakeNameOfBrokenFlight();
    if (!broken.empty())
        TextPopupMenu::ShowText(Loc::World_Goes_On().Inject(OpenWorld().PlaceOf(broken), "file").ToString());
}

std::string PersistentSaves::WhyNoFlight() {
    return Loc::World_Not_Loaded().ToString() + "\n" + OpenWorld().GetGamePersistentPath().GetNormalizedPath();
}

void PersistentSaves::WriteWorldAgain() {
    // Waits for a reading that isn't done. Without a preload, or with a null in it, nothing is
    // written.
    const Read<GameSave> kept = worldPreload.valid() ? worldPreload.get() : nullptr;
    if (kept) JsonWrapper::SaveAsync(OpenWorld().GetGamePersistentPath(), kept, false);
}

void PersistentSaves::SaveWorldPersistent(GameSave save, SaveOptions options) {
    // One constant record serves the preload, the background write and the backup, so none of them
    // can see a later change.
    const auto copy = std::make_shared<const GameSave>(std::move(save));
    worldPreload = options.keep ? AlreadyRead(copy) : Preload<GameSave>();
    JsonWrapper::SaveAsync(OpenWorld().GetGamePersistentPath(), copy, false);
    WorldSession& world = *WorldSession::main;
    world.state.hasPlayers = copy->HasPlayers();
    world.reference->SaveWorldState(world.state);
    // Clearing comes before adding, else the new backup would be deleted too. With both options
    // and a stack that could be cleared, the pointer counts from 0 again and this save becomes
    // Backup_1.
    if (options.clearRevertStack) RevertBackups::ClearStack();
    if (options.addRevertBackup) RevertBackups::SaveBackup(copy);
}

bool PersistentSaves::SaveRunningWorld(SaveOptions options) {
    const auto& open = WorldSession::main->reference;
    LoadedWorld* flight = LoadedWorld::OfFlight();
    // A flight of another world, or one that doesn't carry the open world's name, must not
    // overwrite this world's file.
    if (!flight || !open || flight->world != open->worldName) return false;
    // Stamped before the save is created. RevertBackups::KeepOnlyThoseTo later compares this
    // number to find the backup that a save came from.
    if (options.addRevertBackup) flight->rest.wayBack = LocalTicks();
    SaveWorldPersistent(GameSave::Create(), options);
    return true;
}

// The build

void PersistentSaves::Preload_BuildSavePersistent() {
    if (buildPreload.valid()) return;
    buildPreload = ReadLater<BuildSave>([file = OpenWorld().GetBlueprintPersistentPath(), broken = brokenBuild] {
        // Three outcomes: the build is read; a broken file is moved away and its name noted; or
        // none exists. The last two put the ready-made rocket in its place and read that. The
        // reader shares ownership of the noted name, so it stays valid without this component.
        if (auto build = Shared(JsonWrapper::Load<BuildSave>(file))) return build;
        if (file.FileExists()) *broken = SetAside(file);
        file.WriteText(Files::ReadText(Files::Content() / "blueprints/First orbit.json"));
        return Shared(JsonWrapper::Load<BuildSave>(file));
    });
}

std::unique_ptr<BuildSave> PersistentSaves::TryLoadBuildPersistent() {
    Preload_BuildSavePersistent();
    // Emptied before get(), so that a reading that throws or gives null isn't kept and the next
    // call tries the disk again. Unlike with the flight, the exception goes on to the caller.
    const Preload<BuildSave> reading = std::exchange(buildPreload, {});
    auto build = CopyOf(reading.get());
    if (build) buildPreload = reading;
    return build;
}

void PersistentSaves::SaveBuildPersistent(BuildSave build, bool keep) {
    const auto copy = std::make_shared<const BuildSave>(std::move(build));
    buildPreload = keep ? AlreadyRead(copy) : Preload<BuildSave>();
    JsonWrapper::SaveAsync(OpenWorld().GetBlueprintPersistentPath(), copy, false);
}

std::string PersistentSaves::SetAsideBuildPersistent() {
    // Without this the next load would hand out the same unusable build from memory.
    buildPreload = {};
    return SetAside(OpenWorld().GetBlueprintPersistentPath());
}

std::string PersistentSaves::TakeNameOfBrokenBuild() { return std::exchange(*brokenBuild, {}); }

// The way back to the launch

void PersistentSaves::SaveRevertToLaunch(GameSave save, LaunchedBuild launched) {
    // The same stamp goes into the save and into the running flight. CanRevertToLaunch compares
    // the two to tell whether this flight came from that launch.
    save.lastLaunch = LocalTicks();
    if (LoadedWorld* flight = LoadedWorld::OfFlight()) flight->rest.lastLaunch = save.lastLaunch;
    revertToLaunch = std::make_shared<const GameSave>(std::move(save));
    // The build is queued before the save, because CanRevertToLaunch goes by the save's file.
    JsonWrapper::SaveAsync(OpenWorld().GetRevertLaunchBuildPath(), std::move(launched), false);
    JsonWrapper::SaveAsync(OpenWorld().GetRevertLaunchPath(), revertToLaunch, false);
}

void PersistentSaves::ReadRevertToLaunch() {
    const FilePath file = OpenWorld().GetRevertLaunchPath();
    if (!revertToLaunch) revertToLaunch = Shared(JsonWrapper::TryLoad<GameSave>(file));
}

std::unique_ptr<GameSave> PersistentSaves::TryLoadRevertToLaunch() {
    ReadRevertToLaunch();
    return CopyOf(revertToLaunch);
}

std::unique_ptr<LaunchedBuild> PersistentSaves::TryLoadLaunchedBuild() {
    if (auto launched = JsonWrapper::TryLoad<LaunchedBuild>(OpenWorld().GetRevertLaunchBuildPath()))
        return std::make_unique<LaunchedBuild>(std::move(*launched));
    // The copy from the bay may have been changed since the launch, so it is just the second
    // choice.
    const auto build = TryLoadBuildPersistent();
    return build ? std::make_unique<LaunchedBuild>(LaunchedBuild{*build}) : nullptr;
}

bool PersistentSaves::CanRevertToLaunch() {
    // A cheap test first: the file is read just when a flight runs and its stamps have to be
    // compared.
    if (!revertToLaunch && !OpenWorld().GetRevertLaunchPath().FileExists()) return false;
    const LoadedWorld* flight = LoadedWorld::OfFlight();
    if (!flight) return true;
    ReadRevertToLaunch();
    if (!revertToLaunch) return true;  // who wants to go there reads that it is broken
    // Say the launch was stamped 500 at world time 100. A flight with stamp 500 at time 160 can go
    // back; one with stamp 700, or one at time 90, can't.
    return revertToLaunch->lastLaunch == flight->rest.lastLaunch &&
           revertToLaunch->worldTime <= TimewarpManager::WorldTime();  // older saves name no launch
}

void PersistentSaves::ForgetRevertToLaunch() {
    // The copy in memory has to go as well, since CanRevertToLaunch is content with it even when
    // the file is deleted.
    revertToLaunch = {};
    OpenWorld().GetRevertLaunchPath().DeleteFile();
    OpenWorld().GetRevertLaunchBuildPath().DeleteFile();
}

void PersistentSaves::OnWorldExit() {
    if (buildPreload.valid()) buildPreload.wait();  // its reader may still write into the world
    worldPreload = {};
    buildPreload = {};
    revertToLaunch = {};
    brokenFlight.clear();
}
