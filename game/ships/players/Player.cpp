/*
 * Answers for everything that can be flown whether it rests and may be recovered, and gives up the
 * role of the player when the flown one is destroyed.
 */
#include "game/ships/players/Player.h"

#include "engine/frame/Frame.h"
#include "game/ships/players/PlayerController.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/world/ObjectPhysics.h"

bool Player::IsPlayer() const { return flown == this; }

void Player::StayBehind() {
    if (physics) physics->StayBehind();
}

// Without physics, as on flags, the craft's own answer decides alone.
bool Player::IsAtRest() const { return Craft::IsAtRest() && (!physics || physics->IsOnGround()); }

bool Player::IsRecoverable(bool requireFlown) const {
    if (!Planetarium::main || location->planet != Planetarium::main->originPlanet) return false;
    return IsAlive() && IsAtRest() && (!requireFlown || HasFlown());
}

void Player::OnDestroyed() {
    OnDestroy()();
    if (IsPlayer() && !Frame::quitting) PlayerController::SetPlayer(nullptr);
}
