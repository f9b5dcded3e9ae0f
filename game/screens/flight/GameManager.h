// The flight scene: the order of its frame, and what stands together in it. FlightStart.cpp tells how it begins.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/space/orbits/Location.h"
#include "game/space/world/places/LaunchLocation.h"

class FlightInstruments;
class FlightUI;
class GameCamera;
class MenuScreen;
class Player;
class ScreenInputs;
class SpaceCenter;
class WorldCameraController;
class WorldCameras;
class WorldEnvironment;
class WorldPartSelection;
struct GameSave;
struct LaunchedBuild;

class GameManager : public Component {
public:
    static inline Ref<GameManager> main;
    static constexpr int callOrder = -90;  // after the screens have read the input, before what it doesn't call itself
    GameManager();
    ~GameManager() override;

    // What the scene brings. A world without a view has none of it and only moves.
    Ref<WorldCameras> cameras;
    Ref<WorldCameraController> gameCamerasManager;
    Ref<WorldEnvironment> worldEnvironment;
    Ref<SpaceCenter> spaceCenter;
    Ref<FlightInstruments> instruments;
    Ref<GameCamera> mapCamera;
    Ref<ScreenInputs> screenInputs_World, screenInputs_Map;
    Ref<MenuScreen> mainScreen;
    Ref<FlightUI> ui;
    Ref<WorldPartSelection> gameSelect;
    GameCamera& worldCamera() const;

    bool Launch(const LaunchedBuild& launched);  // it becomes the player; false: there is nothing to launch

    static void SavePersistent();  // for the next scene
    static void ExitToBuild(bool askBuildNew);
    static void ExitToSpaceCenter();

    void OnPlayerChanged(Player* before, Player* now);

    void OnStart() override;
    void OnFrame() override;

private:
    // The start
    void OpenWorld();
    void OfferSomebody();
    void SetUpCameras();
    void RememberCameras(GameSave& save);
    void RestoreCameras(const GameSave& save);
    void PlaceSpaceCenter();
    void SurroundView(const Location& view);
    void LaunchFromPad(const GameSave& world, LaunchLocationId place);
    void ClearLaunchPad(const LaunchLocation& place);

    // The frame
    bool MoveWorld();  // false while the planet under the view is on its way
    void ShowWorld();
    void BeginClocksAnew();
    void RunRevertAutosave();
    static Location GetViewLocation(const Location& fallback);

    bool isOpen = true;  // the start went well
    double lastRevertSaveTime = 0;
};
