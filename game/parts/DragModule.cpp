/*
 * Holds only the component macros of the two drag modules.
 */
#include "game/parts/DragModule.h"

COMPONENT(MeshDragModule)
COMPONENT(ProfileDragModule)
