/*
 * Switches a part's control and has the rocket above it count again.
 */
#include "game/ships/rockets/HasControlSwitch.h"

#include "game/ships/rockets/Rocket.h"

COMPONENT(HasControlSwitch)

void HasControlSwitch::SetHasControl(bool on) {
    // Set first, because UpdateHasControl reads it back.
    hasControl = on;
    if (Rocket* rocket = object().GetAbove<Rocket>(true)) rocket->UpdateHasControl();
}
