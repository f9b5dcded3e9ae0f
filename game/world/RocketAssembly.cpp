/*
 * Ends a rocket by destroying its scene object.
 */
#include "game/world/RocketAssembly.h"

#include "game/world/Rocket.h"

void RocketAssembly::DestroyRocket(Rocket& rocket, DestroyReason) { rocket.object().Destroy(); }
