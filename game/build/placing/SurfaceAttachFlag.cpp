/*
 * Registers SurfaceAttachFlag as a component type of the scene.
 */
#include "game/build/placing/SurfaceAttachFlag.h"

COMPONENT(SurfaceAttachFlag)
