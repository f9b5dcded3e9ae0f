// What pressing a key of somebody who can't be steered tells.
#include "game/localisation/Loc.h"
#include "game/ui/MsgDrawer.h"
#include "game/world/Player.h"
#include "game/world/PlayerController.h"

void MsgDrawer::ShowNoControlMsg() {
    const Player* player = PlayerController::ActivePlayer();
    if (player && player->hasControl) return;  // the key is grey for another reason
    const bool isRocket = PlayerController::ActiveRocket();
    ShowMsg((isRocket ? Loc::Rocket_Has_No_Control() : Loc::No_Control()).ToString() + "!");
}
