/*
 * Shows the wheel's torque in the part menu, read anew whenever the row asks for its text.
 */
#include "game/ships/parts/mechanisms/ReactionWheelModule.h"

#include "game/ships/parts/menu/MenuRows.h"

COMPONENT(ReactionWheelModule)

void ReactionWheelModule::Draw(PartMenu& menu) {
    menu.DrawStat(
        Label(Loc::Torque()), [this] { return DecimalText(torqueAmount, 2) + "kNm"; }, HelpType::ReactionWheelTorque);
}
