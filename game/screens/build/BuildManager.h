// The building bay: the order of its frame, its tools and modes, and the ways out of it.
// BuildScene.cpp tells what stands in it, BuildLaunch.cpp how a launch begins.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/scene/ComponentType.h"
#include "game/ships/blueprint/BuildSave.h"
#include "game/space/world/places/LaunchLocation.h"

class BayFloor;
class BuildCamera;
class BuildPauseMenu;
class BuildUI;
class BuildWarnings;
class FairingEditMenu;
class GameCamera;
class LaunchLocationMenu;
class MenuScreen;
class MoveArrows;
class MoveRotateGizmo;
class PartBuilder;
class ScreenInputs;

enum class ToolMode { None, Move, Rotate };

class BuildManager : public Component {
public:
    static inline Ref<BuildManager> main;  // while the bay is open
    static constexpr int callOrder = -90;  // after the screens have read the input
    BuildManager();
    ~BuildManager() override;

    // What the scene brings
    Ref<PartBuilder> builder;
    Ref<BuildCamera> buildCamera;
    Ref<BayFloor> floor;
    Ref<ScreenInputs> screenInputs;
    Ref<MoveRotateGizmo> moveDrawer, rotateDrawer;
    Ref<MoveArrows> arrowsDrawer;
    bool IsHoldingHandle() const;  // of any of these tools
    Ref<FairingEditMenu> fairingMenu;
    Ref<BuildWarnings> warnings;
    Ref<MenuScreen> mainScreen;
    Ref<BuildUI> ui;
    Ref<BuildPauseMenu> buildPauseMenu;
    Ref<LaunchLocationMenu> launchpadSelectMenu;
    GameCamera& camera() const;

    // The build
    std::optional<std::string> saveName;  // of the blueprint that it was loaded from or saved as
    void ClearBuildArea();

    // Modes
    BuildOrientation buildMode = BuildOrientation::Vertical;
    ToolMode toolMode = ToolMode::None;
    bool stagingMode = false;  // stages in place of the statistics; a desktop shows both
    void SetBuildMode(BuildOrientation orientation, bool showMessage);
    void ToggleBuildMode();
    void SetToolMode(ToolMode mode);
    void ToggleTool(ToolMode mode) { SetToolMode(toolMode == mode ? ToolMode::None : mode); }
    void DeselectMoveRotate();  // first lets go of the part, then of the tool
    void SetStagingMode(bool on);
    void ToggleStagingMode();

    // Ways out. Each one saves the build first.
    static void SavePersistent();
    static bool CanExitToSpaceCenter();  // there is one to go to
    static void ExitToSpaceCenter();
    static void ExitToFlight();
    void OnLaunchButton();

    void OnStart() override;
    void OnFrame() override;

private:
    // The start
    void LoadPersistent();
    void LoadBuild();  // throws when its file can't be read
    void AskForNewBuild();

    // The frame
    bool HandleTaps(ToolMode tool);  // whether one hit a part
    void OnEmptyTap();
    void RunAutosave();

    // The launch
    bool AskForCrew();  // true: it was needed
    std::string FindProblems() const;
    void OpenLaunchLocationMenu();
    static void CheckLaunchpadAndLaunch(const LaunchLocation& location);
    static void Launch(const LaunchLocation& location);

    double lastPersistentSaveTime = 0;
    bool isLoaded = false;  // an empty bay never takes the place of a build that couldn't be read
};
