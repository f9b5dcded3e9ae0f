// Things on the map that scripts can tap by name and that are no texts: the start of a window, a node.
#pragma once

#include <string>

#include "engine/math/Double3.h"

class MapPlaces {
public:
    static void Mark(const std::string& name, const Double3& mapPosition);  // in every frame in which it shows
    static void Reset();                                                    // every frame of the map, first
};
