/*
 * Adds the wheel's torque to the part menu, as a function that reads the amount whenever it is
 * called.
 */
#include "game/parts/ReactionWheelModule.h"

#include "game/parts/MenuRows.h"

COMPONENT(ReactionWheelModule)

void ReactionWheelModule::Draw(PartMenu& menu) {
    menu.DrawStat(
        Label(Loc::Torque()), [this] { return DecimalText(torqueAmount, 2) + "kN"; }, HelpType::ReactionWheelTorque);
}
