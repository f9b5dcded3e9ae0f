// Planned burns on the map: the editor hears of every input first, and draws when all else is in place.
#pragma once

#include "game/screens/map/MapFocusManager.h"

class ManeuverNode;
class Orbit;
class Player;

struct MapManeuvers {
    static void RunUpdate();  // every frame, map or not

    // Every frame of the map: first, true when this frame's input is used up; and last, when all else is in place.
    static bool RunUpdateMap_PreInput(Camera& camera, ScreenInputs& inputs);
    static void RunUpdateMap_PostInput(Camera& camera, ISelectable* target);

    static MapFocusManager::Focus GetMapFocusPosition(const ManeuverNode& node);  // while the map looks at a node
    static void KeepPlacesClear();                                                // of other texts
    static void Edit(ManeuverNode& node);
    static void StopEditing();

    // All pieces of the player's way and of what his plan leads to, in order
    static std::vector<Orbit> GetWayAhead(Player& player);
    // The last of them around the same body as the target, against the target's. No way: there is nothing to compare,
    // or it leads to the target.
    struct LastWay {
        std::optional<Orbit> way;
        const Orbit* target = nullptr;
        double start = 0;
    };
    static LastWay GetLastWay(Player& player, ISelectable* target);
};
