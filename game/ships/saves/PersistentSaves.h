// The saves that a world keeps by itself: the flight, the build in the bay, the way back to the launch.
// Reading begins when the world is entered; writing happens in the background. Every record that goes in or out
// is a copy of its own, and goes to the world that was open at that moment. Main thread only.
// Without an open world everything but leaving it throws.
#pragma once

#include <future>
#include <memory>
#include <string>
#include <utility>

#include "engine/scene/ComponentType.h"

struct BuildSave;
struct GameSave;
struct LaunchedBuild;

class PersistentSaves : public Component {
public:
    static inline Ref<PersistentSaves> main;
    PersistentSaves() { main = this; }

    // The flight. A world that was never played has its first save. Where the file is broken or gone, the newest way
    // back takes its place, and what is broken is set aside. None when there is no way back from a broken one, or when
    // the disk refuses the file: that one stays as it is.
    void Preload_WorldPersistent();
    std::unique_ptr<GameSave> TryLoadWorldPersistent(bool forgetPreload);
    bool IsWorldRead();                // nobody has to wait for it
    void TellOfBrokenFlight();         // the player, once, if the flight goes on from a way back
    static std::string WhyNoFlight();  // for the player: the file, and where it lies
    void WriteWorldAgain();            // what was kept for the next reader, after trouble with the disk
    struct SaveOptions {
        bool keep = false;             // the next reader takes it from memory
        bool addRevertBackup = false;  // it is a way back, too
        bool clearRevertStack = false;
    };
    void SaveWorldPersistent(GameSave save, SaveOptions options);
    // Saves what is flying now, also who is there to fly. False, and no file is touched, unless the open world was
    // loaded whole.
    bool SaveRunningWorld(SaveOptions options);

    // The build. A world without one gets the ready-made rocket; a broken one is set aside. Throws when the disk
    // refuses.
    void Preload_BuildSavePersistent();
    std::unique_ptr<BuildSave> TryLoadBuildPersistent();
    void SaveBuildPersistent(BuildSave build, bool keep);
    // The file of a build that can't be used goes aside before the next save takes its place. Returns its new name.
    std::string SetAsideBuildPersistent();
    // Of what couldn't be read and was set aside, once; else empty
    std::string TakeNameOfBrokenBuild();
    std::string TakeNameOfBrokenFlight() { return std::exchange(brokenFlight, {}); }

    // The world as it was before the last launch, and what was launched. In another try than that, nobody can go back
    // there.
    void SaveRevertToLaunch(GameSave save, LaunchedBuild launched);
    std::unique_ptr<GameSave> TryLoadRevertToLaunch();
    std::unique_ptr<LaunchedBuild> TryLoadLaunchedBuild();  // where none was kept, what lies in the bay
    bool CanRevertToLaunch();
    void ForgetRevertToLaunch();

    void OnWorldExit();
    void OnCreated() override;  // whoever quits in flight finds it again

private:
    // Being read, read, or just written. Null inside: unreadable.
    template <class T> using Preload = std::shared_future<std::shared_ptr<const T>>;
    std::unique_ptr<GameSave> GoBackBeforeBrokenFlight();
    void ReadRevertToLaunch();
    Preload<GameSave> worldPreload;
    Preload<BuildSave> buildPreload;
    std::shared_ptr<std::string> brokenBuild = std::make_shared<std::string>();  // written by the reader
    std::shared_ptr<const GameSave> revertToLaunch;
    std::string brokenFlight;
};
