/*
 * Registers the flag as a component; it carries data and no behaviour.
 */
#include "game/parts/SurfaceAttachFlag.h"

COMPONENT(SurfaceAttachFlag)
