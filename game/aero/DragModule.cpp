/*
 * Runs the COMPONENT macro once for each kind of drag module.
 */
#include "game/aero/DragModule.h"

COMPONENT(MeshDragModule)
COMPONENT(ProfileDragModule)
