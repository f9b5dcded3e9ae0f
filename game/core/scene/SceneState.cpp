/*
 * True only in a world scene whose active player is an Astronaut_EVA; no player gives false.
 */
#include "game/core/scene/SceneState.h"

#include "game/astronauts/Astronaut_EVA.h"
#include "game/world/PlayerController.h"

bool SceneState::IsPlayerOnEva() {
    return IsWorldScene() && dynamic_cast<const Astronaut_EVA*>(PlayerController::ActivePlayer());
}
