// Names for what a save points at: "rocket:3", "astronaut:0", "flag:1", "planet:Moon", "landmark:Pole".
// Numbers count in the lists of the save, and of the world it was loaded into.
#pragma once

#include <optional>
#include <string>

#include "game/space/orbits/Location.h"

class ISelectable;
class Player;
struct GameSave;

class PlayerAddress {
public:
    using Address = std::optional<std::string>;

    static Address FromPlayer(const Player* player);
    static Address FromSelectable(const ISelectable* selected);
    static bool IsPlayerAddress(const Address& address);
    static bool IsValidAddress(const Address& address);

    // In the running world. One that leads nowhere gives none; a broken one is reported too.
    static Player* ParsePlayer(const Address& address);
    static ISelectable* ToSelectable(const Address& address, ISelectable* otherwise);

    // Where the save's player was. Otherwise the fallback, or without one 20 m above the space centre.
    static Location GetPlayerLocation(const GameSave& save, const std::optional<Location>& fallback);
};
