/*
 * Swaps the world view and the map whenever mapMode changes. ToggleMapMode is the player's way in;
 * the handler registered in OnStart then switches cameras, inputs, the map's surroundings and its
 * texts together. Closing the map also starts a wait that unloads its ground once the flight is at
 * another planet.
 */
#include "game/screens/map/MapModeSwitcher.h"

#include "engine/graphics/Camera.h"
#include "engine/tasks/Task.h"
#include "game/screens/flight/GameManager.h"
#include "game/screens/flight/cameras/WorldCameraController.h"
#include "game/screens/map/MapEnvironment.h"
#include "game/screens/map/MapFocusManager.h"
#include "game/screens/map/marks/MapTextDrawer.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/space/world/WorldView.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/ui/screens/ScreenInputs.h"

COMPONENT(MapModeSwitcher)

namespace {
// The closed map keeps its ground for the next opening while the flight stays at its planet.
Task<> LetGroundGoElsewhere() {
    const Planet* const here = WorldView::main->viewLocation.planet;
    while (WorldView::main->viewLocation.planet == here) {
        co_await NextFrame();
        // The open map needs its ground, so the wait gives up; the next closing starts a new one
        // with the planet of that time.
        if (MapModeSwitcher::Mode()) co_return;
    }
    MapEnvironment::main->UnloadAll();
}
}

void MapModeSwitcher::OnStart() { mapMode.OnChange(this, &MapModeSwitcher::OnMapModeToggled); }

void MapModeSwitcher::ToggleMapMode() {
    // Before the flag changes, because the handler derives the nearest zoom from the focus target.
    if (!mapMode) MapFocusManager::main->LookForPlayer();
    mapMode = !mapMode;
}

void MapModeSwitcher::OnMapModeToggled() {
    const bool map = mapMode;
    GameManager& game = *GameManager::main;
    if (!game.cameras) return;
    game.worldCamera().cam->SetEnabled(!map);
    game.cameras->scaledWorldCamera->SetEnabled(!map);
    game.mapCamera->cam->SetEnabled(map);
    game.screenInputs_World->object().SetActive(!map);
    game.screenInputs_Map->object().SetActive(map);
    if (!map) Start(LetGroundGoElsewhere());
    MapEnvironment::main->object().SetActive(map);
    MapTextDrawer::main->object().SetActive(map);
    if (map) {
        MapFocusManager::main->UpdateCameraMinZoom();
        // The map's own update can still replace a focus that has ended, so the limit is worked
        // out once more a frame later.
        Start(UpdateMinZoomNextFrame());
    } else game.gameCamerasManager->FixCameraRotation();
    SoundPlayer::SetCameraMode(map);
}

Task<> MapModeSwitcher::UpdateMinZoomNextFrame() {
    co_await NextFrame();
    MapFocusManager::main->UpdateCameraMinZoom();
}
