/*
 * Holds nothing but the COMPONENT entry for SegmentAnchor.
 */
#include "game/parts/shapes/SegmentAnchor.h"

COMPONENT(SegmentAnchor)
