// A piece that comes off where it was fitted closely: it passes through everything until it is clear.
#pragma once

class Part;

struct LoosePiece {
    static void LetPass(const Part& piece);
};
