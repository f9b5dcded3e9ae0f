/*
 * Turns the location kept in an orbit point into a map position.
 */
#include "game/map/MapOrbitPoint.h"

#include "game/map/MapSpace.h"

Double3 MapOrbitPoint::GetMapPosition() const { return MapSpace::ToMapPosition(location); }
