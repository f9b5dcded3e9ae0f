// What the player picked in the world or on the map, and what can be done with it. First form: it remembers.
#pragma once

#include "game/planets/MapObjects.h"

class SelectionMenu {
public:
    static inline Selectable_Local selected_World, selected_Map;
};
