/*
 * Holds only data: CoverModule moves it, InterstageModule measures by it.
 */
#include "game/ships/parts/shapes/SegmentAnchor.h"

COMPONENT(SegmentAnchor)
