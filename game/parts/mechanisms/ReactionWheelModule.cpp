/*
 * Shows the wheel's torque in the part menu, with its text read anew every frame.
 */
#include "game/parts/mechanisms/ReactionWheelModule.h"

#include "game/parts/menu/MenuRows.h"

COMPONENT(ReactionWheelModule)

void ReactionWheelModule::Draw(PartMenu& menu) {
    menu.DrawStat(
        Label(Loc::Torque()), [this] { return DecimalText(torqueAmount, 2) + "kNm"; }, HelpType::ReactionWheelTorque);
}
