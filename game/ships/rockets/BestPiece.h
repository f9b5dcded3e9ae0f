// When the player's rocket comes apart, he flies on with its best piece: one that can be steered, with the fullest
// tanks.
#pragma once

#include <vector>

class Rocket;

class BestPiece {
public:
    static void MakePlayer(const std::vector<Rocket*>& pieces);
};
