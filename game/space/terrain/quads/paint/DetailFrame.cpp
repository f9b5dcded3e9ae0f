/*
 * Swings the old heading into the tangent plane under the new eye and shifts the offset, so that
 * PlaceOf stays the same at the old anchor.
 */
#include "game/space/terrain/quads/paint/DetailFrame.h"

void DetailFrame::MoveTo(const Double3& eye, double radius) {
    const Double3 up = eye.normalized();
    Double3 flat = along - up * Double3::Dot(along, up);
    if (flat.magnitude() < 1e-6) flat = Double3::Cross(up, Double3::Cross(up, Double3::right + Double3::up));
    const Double2 before = Project(anchor);
    along = flat.normalized();
    across = Double3::Cross(up, along);
    detailOffset = detailOffset + Project(anchor) - before;
    // Last, as both projections above need the old anchor.
    anchor = up * radius;
}

Double2 DetailFrame::PlaceOf(const Double3& point) const { return Project(point) - detailOffset; }
