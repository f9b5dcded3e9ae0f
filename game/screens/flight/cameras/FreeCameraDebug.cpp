/*
 * Runs the developer's view as a small state machine. Debug_Inputs switches the mode and the
 * speed, and ApplyFreeView then overwrites the view location each frame, either flown by keys or
 * set on a circle around the planet. In both modes no player may stay active. Reading the planets
 * again rebuilds the whole scene, so the mode, speed and distance wait in refreshPlanet until
 * LoadViewMode takes them up.
 */
#include "game/screens/flight/cameras/FreeCameraDebug.h"

#include <algorithm>
#include <cmath>

#include "engine/files/Files.h"
#include "engine/frame/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "game/screens/flight/GameManager.h"
#include "game/screens/flight/cameras/WorldCameraController.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/WorldView.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/scenes/SceneLoader.h"
#include "game/tools/settings/Settings.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/screens/ScreenInputs.h"

COMPONENT(FreeCameraDebug)

namespace {
// Carried over the time in which the scene is built anew
struct Stay {
    // Default also means that nothing was kept: LoadViewMode then leaves the camera as it is.
    FreeCameraDebug::ViewMode viewMode = FreeCameraDebug::Default;
    int moveSpeed = 0;
    double viewDistance = 0;
} refreshPlanet;

constexpr double eyeHeight = 1.7;  // metres above the ground

GameCamera& WorldCamera() { return GameManager::main->worldCamera(); }
// The second key counts as 1, the first as -1, and both together cancel out. For pairs whose first
// key is the positive way, the sign is turned round.
double Way(const KeybindingSettings::Pair& keys, bool firstIsForward) {
    const double way = double(keys[1].IsHeld()) - double(keys[0].IsHeld());
    return firstIsForward ? -way : way;
}
}

// Modes

void FreeCameraDebug::SetViewMode(ViewMode mode, bool showMsg) {
    // Indexed by the mode, so the order must be that of the enum.
    static constexpr const char* names[] = {"Default", "FreeCameraMode", "GlobePlanetViewMode"};
    viewMode = mode;
    if (showMsg) MsgDrawer::ShowMsg(Loc::View_Mode().ToString() + ": " + names[mode]);
    if (mode == Default) return;
    PlayerController::SetPlayer(nullptr);
    WorldCamera().distance = 0;
    if (mode != GlobePlanetViewMode) return;
    // A fifth of the radius above the surface: with a radius of 300 km, 360 km from the centre.
    viewDistance = 1.2 * WorldView::main->viewLocation.planet->radius;
    GameManager::main->gameCamerasManager->FixCameraRotation();
}

void FreeCameraDebug::ResetViewMode() {
    if (main) main->SetViewMode(Default, false);
}

void FreeCameraDebug::LoadViewMode() {
    // Emptied as it is read, so that it serves one rebuilt scene and not a later one.
    const Stay before = std::exchange(refreshPlanet, Stay());
    if (before.viewMode == Default) return;
    // Set directly: SetViewMode would show a message and put the distance back to 1.2 radii.
    viewMode = before.viewMode;
    moveSpeed = before.moveSpeed;
    viewDistance = before.viewDistance;
}

// Keys

void FreeCameraDebug::Debug_Inputs() {
    if (Clock::timeScale == 0) return;
    if (Input::WentDown('t')) SetViewMode(ViewMode((viewMode + 1) % 3), true);
    if (viewMode == FreeCameraMode) {
        if (Input::WentDown('q')) ChangeSpeed(-1);
        if (Input::WentDown('e')) ChangeSpeed(1);
    }
    const KeybindingSettings& keys = Settings::keyboardBindings();
    if (keys.refreshPlanetA.IsDown() || keys.refreshPlanetB.IsDown()) ApplyPlanetChanges();
}

void FreeCameraDebug::ChangeSpeed(int by) {
    moveSpeed = std::clamp(moveSpeed + by, 1, 10);
    MsgDrawer::ShowMsg(Loc::Move_Speed().ToString() + ": " + std::to_string(moveSpeed));
}

void FreeCameraDebug::ApplyPlanetChanges() {
    const Stay stay{viewMode, moveSpeed, viewDistance};
    GameManager::SavePersistent();
    try {
        // Faulty files end it here, before the world is cleared and before anything is kept in
        // refreshPlanet, so the flight goes on.
        Planetarium::main->ReadAgain(Files::Content() / "planets");
    } catch (const std::exception& fault) { return MsgDrawer::ShowMsg(fault.what()); }
    refreshPlanet = stay;
    WorldSimulation::main->ClearWorld();
    Planetarium::main->DirectInitialize();
    SceneLoader::main->LoadScene(SceneType::Game, {.loadingText = "Applying planet changes..."});
}

void FreeCameraDebug::Debug_CinematicShotsUpdate() {
    // Grows with the time held: half strength after one second, full after two. In the first frame
    // it is 0, so nothing moves yet.
    const double strength = useAcceleration ? std::clamp(cinematicHoldTime * 0.5, 0.0, 1.0) : 1;
    const double glide = strength * Clock::frameStep;
    GameCamera& camera = WorldCamera();
    // Dividing here and multiplying below by the same factor makes the two keys undo each other.
    if (Input::IsHeld('m')) camera.distance /= 1 + glide * 0.7;
    if (Input::IsHeld('n')) camera.distance *= 1 + glide * 0.7;
    if (Input::IsHeld('j')) camera.ApplyRotation(glide * 20, 0);
    if (Input::IsHeld('l')) camera.ApplyRotation(-glide * 20, 0);
    const bool isHeld = std::ranges::any_of(std::string("mnjl"), Input::IsHeld);
    cinematicHoldTime = isHeld ? cinematicHoldTime + Clock::frameStep : 0;
}

// The view

void FreeCameraDebug::ApplyFreeView(Location& view) {
    if (viewMode == Default) return;
    view = WorldView::main->viewLocation;
    view.time = TimewarpManager::WorldTime();
    view.vel = {};
    viewMode == FreeCameraMode ? FlyFreely(view) : CircleAround(view);
    // A player who was chosen in the meantime is let go of again, as long as a free mode is on.
    if (PlayerController::ActivePlayer()) PlayerController::SetPlayer(nullptr);
}

void FreeCameraDebug::FlyFreely(Location& view) const {
    const KeybindingSettings& keys = Settings::keyboardBindings();
    const Transform& eye = WorldCamera().cam->transform();
    const Double3 way = eye.right() * Way(keys.freeCameraStrafe, false) +
                        eye.up() * Way(keys.freeCameraVertical, true) +
                        eye.forward() * Way(keys.freeCameraForward, true);
    // Speed 1 gives 12 metres a second, speed 4 gives 768. Keys of several pairs add up, so
    // slanting flight is faster.
    view.pos += way * (Clock::frameStep * 3 * std::pow(4, moveSpeed));
    // The ground turns with the planet, whatever the view does.
    const double lowest = view.planet->radius + view.ToTargetRelative(true).GetTerrainHeight() + eyeHeight;
    if (view.pos.IsShorterThan(lowest)) view.pos = view.pos.normalized() * lowest;
}

// The place follows the direction that the camera will have after this frame's turn.
void FreeCameraDebug::CircleAround(Location& view) {
    // One unit of the wheel changes the distance by a tenth. It can't fall below 1.02 radii, which
    // keeps the view off the ground.
    viewDistance = std::max(viewDistance * (1 - 0.1 * double(Input::wheel())), 1.02 * view.planet->radius);
    GameCamera& camera = WorldCamera();
    const auto& held = GameManager::main->screenInputs_World->inputStay;
    // Scaled by the screen's size: at 1920 by 1080, a drag of 3 pixels makes a turn of 1.
    const Vector2 turn =
        held.empty() ? Vector2(0) : held.front().drag.delta * (1000.f / float(Screen::width() + Screen::height()));
    const Rotation angles = camera.cameraHolder->transform.localRotation();
    camera.ApplyRotation(turn.x, turn.y);
    view.pos = -camera.cam->transform().forward() * viewDistance;
    // The turn was made only to read the direction. The camera applies the same input itself later
    // in the frame, and without this it would count twice.
    camera.cameraHolder->transform.SetLocalRotation(angles);
}
