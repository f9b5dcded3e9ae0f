/*
 * Registers MagnetRefs as a component type of the scene.
 */
#include "game/build/symmetry/MagnetRefs.h"

COMPONENT(MagnetRefs)
