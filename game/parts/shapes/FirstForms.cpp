/*
 * Gathers the component lines of two shape modules in one place.
 */
#include "game/parts/shapes/FairingModule.h"
#include "game/parts/shapes/InterstageModule.h"

COMPONENT(InterstageModule)
COMPONENT(FairingModule)
