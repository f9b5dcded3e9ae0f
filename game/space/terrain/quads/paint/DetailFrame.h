// Lays tiles flat under whoever moves over a planet. Their axes turn with him, and what lies under him stays in place.
// Metres, along the axes that turn with the ground.
#pragma once

#include "engine/math/Double3.h"

class DetailFrame {
public:
    void MoveTo(const Double3& eye, double radius);  // from the planet's middle
    const Double3& right() const { return across; }
    const Double3& forward() const { return along; }
    Double2 PlaceOf(const Double3& point) const;  // on the tiles; only near the eye

private:
    Double2 Project(const Double3& point) const { return {Double3::Dot(across, point), Double3::Dot(along, point)}; }
    Double3 across, along{1, 1, 1}, anchor;  // the anchor lies on the ground under the eye
    Double2 detailOffset;
};
