/*
 * Explains a press on a disabled button, with one message for a player that lacks control and
 * another for no player at all.
 */
#include "game/flight/MsgDrawer.h"

#include "game/flight/PlayerController.h"
#include "game/localisation/Loc.h"
#include "game/ui/UIButton.h"
#include "game/world/Rocket.h"

void MsgDrawer::ShowNoControlMsg() {
    const TranslationText reason = PlayerController::player ? Loc::Rocket_Has_No_Control() : Loc::No_Control();
    ShowMsg(reason.ToString() + "!");
}

void MsgDrawer::AddNoControlMsg(std::initializer_list<UIButton*> buttons) {
    for (UIButton* button : buttons) button->onClickDisabled.Add(&MsgDrawer::ShowNoControlMsg);
}
