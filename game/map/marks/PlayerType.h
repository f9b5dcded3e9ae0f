// What kind of thing a player is, as lists and marks tell it.
#pragma once

class Player;

enum class PlayerType { Rocket, Astronaut, Flag, Debri };

PlayerType GetPlayerType(const Player& player);
const char* GetMarkIcon(PlayerType type);
