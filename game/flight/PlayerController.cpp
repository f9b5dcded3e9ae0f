/*
 * Replaces the one shared player reference; null leaves nobody flown.
 */
#include "game/flight/PlayerController.h"

#include "game/world/Player.h"

void PlayerController::SetPlayer(Player* next) { player = next; }
