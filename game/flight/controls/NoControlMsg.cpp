// What pressing a key of somebody who can't be steered tells.
#include "game/localisation/Loc.h"
#include "game/ui/MsgDrawer.h"
#include "game/world/PlayerController.h"

void MsgDrawer::ShowNoControlMsg() {
    const bool isRocket = PlayerController::ActiveRocket();
    ShowMsg((isRocket ? Loc::Rocket_Has_No_Control() : Loc::No_Control()).ToString() + "!");
}
