/*
 * Stores the switch's state first, then has the rocket above, if any, update its control.
 */
#include "game/world/HasControlSwitch.h"

#include "game/world/Rocket.h"

COMPONENT(HasControlSwitch)

void HasControlSwitch::SetHasControl(bool on) {
    hasControl = on;
    if (Rocket* rocket = object().GetAbove<Rocket>(true)) rocket->UpdateHasControl();
}
