/*
 * Gives the picked point's place on the map from its stored location.
 */
#include "game/screens/map/MapOrbitPoint.h"

#include "game/screens/map/MapSpace.h"

Double3 MapOrbitPoint::GetMapPosition() const { return MapSpace::ToMapPosition(location); }
