/*
 * Tells the player why a grey button does nothing: AddTo hooks Show to the disabled click of each
 * button, and Show words the message by whether a rocket is being flown.
 */
#include "game/rockets/NoControlMsg.h"

#include "game/localisation/Loc.h"
#include "game/players/Player.h"
#include "game/players/PlayerController.h"
#include "game/ui/MsgDrawer.h"
#include "game/ui/widgets/UIButton.h"

void NoControlMsg::Show() {
    const Player* player = PlayerController::ActivePlayer();
    if (player && player->hasControl) return;  // the key is grey for another reason
    const bool isRocket = PlayerController::ActiveRocket();
    MsgDrawer::ShowMsg((isRocket ? Loc::Rocket_Has_No_Control() : Loc::No_Control()).ToString() + "!");
}

void NoControlMsg::AddTo(std::initializer_list<UIButton*> buttons) {
    for (UIButton* button : buttons) button->onClickDisabled.Add(&NoControlMsg::Show);
}
