/*
 * Tells the player why a press did nothing: AddTo hangs Show on the disabled click of each button,
 * and Show picks its text by who is active at that moment.
 */
#include "game/ships/rockets/NoControlMsg.h"

#include "game/ships/players/Player.h"
#include "game/ships/players/PlayerController.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/widgets/UIButton.h"

void NoControlMsg::Show() {
    const Player* player = PlayerController::ActivePlayer();
    if (player && player->hasControl) return;  // the key is grey for another reason
    // With no active player at all, the general text is shown.
    const bool isRocket = PlayerController::ActiveRocket();
    MsgDrawer::ShowMsg((isRocket ? Loc::Rocket_Has_No_Control() : Loc::No_Control()).ToString() + "!");
}

void NoControlMsg::AddTo(std::initializer_list<UIButton*> buttons) {
    for (UIButton* button : buttons) button->onClickDisabled.Add(&NoControlMsg::Show);
}
