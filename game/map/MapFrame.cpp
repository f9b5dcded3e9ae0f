/*
 * Holds the map's step for each frame, which does nothing yet.
 */
#include "game/map/MapFrame.h"

void MapFrame::RunUpdate() {}
