// What comes off where it was fitted closely passes through what is in its way until it is clear.
#pragma once

#include <vector>

class Part;
class Rocket;

struct LoosePiece {
    static void LetPass(const Part& piece);                                     // through everything
    static void LetPass(const std::vector<Part*>& pieces, const Rocket& ship);  // only through the ship that they leave
};
