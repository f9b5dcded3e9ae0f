// Where roads, pads and buildings of the launch site lie, seen from above: no grass grows there.
#pragma once

#include <vector>

#include "engine/math/Double3.h"

struct ShapePiece;

class SiteOutline {
public:
    static const SiteOutline& Get();  // the first time on the main thread, later on any

    // Metres from the planet's middle
    bool Covers(const Double3& place) const;

private:
    SiteOutline();
    void Add(const ShapePiece& piece, const Double3& at);
    void AddTriangle(const Double2& a, const Double2& b, const Double2& c);

    std::vector<bool> cells;  // row by row, from the south-west
};
