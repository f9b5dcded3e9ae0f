/*
 * Keeps who is flown in Craft::flown and tells the listeners each time it is set. The getters cast
 * that one reference, so they give null when something of another kind is flown. A smooth change
 * lays an offset on the view, which is then damped away frame by frame.
 */
#include "game/ships/players/PlayerController.h"

#include "engine/math/Motion.h"
#include "game/ships/players/Player.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/WorldView.h"

Player* PlayerController::ActivePlayer() { return dynamic_cast<Player*>(Craft::flown.get()); }
Rocket* PlayerController::ActiveRocket() { return dynamic_cast<Rocket*>(Craft::flown.get()); }

void PlayerController::SetPlayer(Player* next) {
    Player* before = ActivePlayer();
    Craft::flown = next;
    onPlayerChanged(before, next);
}

void PlayerController::SetPlayer_SmoothChange(Player& next, float smoothTime) {
    const Location& view = WorldView::main->viewLocation;
    // Old view minus the new player's place: with the view at 100 and the player at 130 it is -30,
    // and 130 - 30 is where the view was.
    SetOffset(view.pos - next.location->ToTargetRelative_Pos(view.surfaceRelative), smoothTime);
    SetPlayer(&next);
}

void PlayerController::GoOverTo(Player& next, float smoothTime) {
    Player* before = ActivePlayer();
    const auto isDebris = [](const Player& player) { return player.Kind() == PlayerType::Debri; };
    // From a rocket to debris the rocket is remembered, from debris to more debris the memory
    // stays, and anything else clears it.
    if (!isDebris(next)) leftForDebris = nullptr;
    else if (before && !isDebris(*before)) leftForDebris = before;
    if (smoothTime > 0) SetPlayer_SmoothChange(next, smoothTime);
    else SetPlayer(&next);
    if (before && before != &next) before->StayBehind();
}

void PlayerController::SetOffset(const Vector3& offset, float dampingTime) {
    switchOffset += offset;
    switchSmoothTime = dampingTime;
}

void PlayerController::RunUpdate_DampSwitchOffset() {
    // The squared length is compared, so the glide ends within 0.1 of the player.
    if (glm::dot(switchOffset, switchOffset) <= 0.01f) return;
    for (int axis = 0; axis < 3; ++axis)
        switchOffset[axis] = SmoothDamp(switchOffset[axis], 0, switchOffsetVelocity[axis], switchSmoothTime,
                                        float(TimewarpManager::UnscaledGameDeltaTime()), 10000);
}

void PlayerController::ForgetOffset() {
    switchOffset = switchOffsetVelocity = Vector3(0);
    switchSmoothTime = 0.25f;
}
