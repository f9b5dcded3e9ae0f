// When the player's rocket comes apart, he flies on where the people are. Without any, it is the part that he flew
// from, then the fullest tanks.
#pragma once

#include <vector>

class Rocket;

class BestPiece {
public:
    static void MakePlayer(const std::vector<Rocket*>& pieces);
};
