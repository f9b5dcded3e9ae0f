/*
 * Registers a component that merely holds a flag for others.
 */
#include "game/ships/parts/SurfaceAttachFlag.h"

COMPONENT(SurfaceAttachFlag)
