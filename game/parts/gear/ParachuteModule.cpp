/*
 * Registers the parachute as a component; its header holds the rest.
 */
#include "game/parts/gear/ParachuteModule.h"

COMPONENT(ParachuteModule)
