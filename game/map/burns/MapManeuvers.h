// Planned burns on the map: the editor hears of every input first, and draws when all else is in place.
#pragma once

#include "game/map/MapFocusManager.h"

class ManeuverNode;
class Orbit;
class Player;

struct MapManeuvers {
    static void RunUpdate();  // every frame, map or not

    // Every frame of the map: first, true when this frame's input is used up; and last, when all else is in place.
    static bool RunUpdateMap_PreInput(Camera& camera, ScreenInputs& inputs);
    static void RunUpdateMap_PostInput(Camera& camera, ISelectable* target);

    static MapFocusManager::Focus GetMapFocusPosition(const ManeuverNode& node);  // while the map looks at a node
    static void OnMapEmptyClick();

    // What the plan leads to, or the player's own way, against the target's. No way: there is nothing to compare.
    struct LastWay {
        const Orbit *way = nullptr, *target = nullptr;
        double start = 0;
    };
    static LastWay GetLastWay(Player& player, ISelectable* target);
};
