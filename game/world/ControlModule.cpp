/*
 * Applies COMPONENT to ControlModule, which holds two flags and no behaviour.
 */
#include "game/world/ControlModule.h"

COMPONENT(ControlModule)
