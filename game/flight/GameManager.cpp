/*
 * Moves the world once per frame in two parts and chooses the view between them, from the place
 * the player has after part one.
 */
#include "game/flight/GameManager.h"

#include "game/flight/PlayerController.h"
#include "game/orbits/Planet.h"
#include "game/world/Player.h"
#include "game/world/WorldSimulation.h"
#include "game/world/WorldView.h"

COMPONENT(GameManager)

void GameManager::OnFrame() {
    if (IsLoading()) return;
    if (!MoveWorld()) return;
}

bool GameManager::MoveWorld() {
    WorldSimulation::main->RunUpdate_Part1();
    const Location before = WorldView::main->viewLocation, now = GetViewLocation(before);
    // Part two is skipped until the terrain's resources are loaded; planets without terrain don't
    // wait.
    if (now.planet->hasTerrain && now.planet->resourceLoadState != LoadingState::Loaded) return false;
    WorldSimulation::main->RunUpdate_Part2(before, now);
    return true;
}

Location GameManager::GetViewLocation(const Location& fallback) {
    const Player* player = PlayerController::ActivePlayer();
    if (!player) return fallback;
    const Location place = player->location->Value();
    // Below radius plus threshold, the view turns with the ground.
    const bool low = place.pos.IsShorterThan(place.planet->radius + Planet::surfaceRelative_Threshold);
    return place.ToTargetRelative(low);
}

void GameManager::TurnCameraIntoFrame(const Location&, const Location&) {}
