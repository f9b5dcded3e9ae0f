// What comes off where it was fitted closely passes through what is in its way until it is clear.
#pragma once

#include <vector>

class Part;
class Rocket;

struct LoosePiece {
    static Part& CopyOf(Part& part);  // in its place; passes through everything
    // Only through the ship that they leave, or past engines: those that it stood round, or between.
    enum class Way { ThroughShip, PastEngines };
    static void LetPass(const std::vector<Part*>& pieces, const Rocket& ship, Way way);
};
