// Planned burns: drawn, moved and followed. First form: none is shown; those that are finished go.
#pragma once

#include "game/map/MapFocusManager.h"

class ManeuverNode;

struct MapManeuvers {
    static void RunUpdate();  // every frame, map or not

    // Every frame of the map: first, true when this frame's input is used up; and last, when all else is in place.
    static bool RunUpdateMap_PreInput(Camera&, ScreenInputs&) { return false; }
    static void RunUpdateMap_PostInput(Camera&, ISelectable* /*target*/) {}

    static MapFocusManager::Focus GetMapFocusPosition(const ManeuverNode& node);  // while the map looks at a node
    static void OnMapEmptyClick() {}
};
