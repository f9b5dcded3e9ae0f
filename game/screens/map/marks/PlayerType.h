// What kind of thing a player is, as lists and marks tell it.
#pragma once

#include <vector>

class Player;

enum class PlayerType { Rocket, Astronaut, Flag, Debri };

PlayerType GetPlayerType(const Player& player);
const char* GetMarkIcon(PlayerType type);

std::vector<Player*> GetAllPlayers();  // rockets, astronauts, flags
