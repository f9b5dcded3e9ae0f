/*
 * Holds the axes of the six faces of the cube and places quads on them. QuadID looks up its face
 * by plane and side, and gets from it both its rotation and the position, axes and size of its
 * cell.
 */
#include "game/space/terrain/grid/QuadID.h"

const std::array<PlaneBase, 6>& PlaneBase::All() {
    using enum PlaneAxis;
    using enum PlaneSide;
    constexpr Double3 x(1, 0, 0), y(0, 1, 0), z(0, 0, 1);
    // On each face the cross product of the first and second axis gives the third. A new or
    // changed row must keep that, or the face is mirrored. The order matters too: where a
    // direction lies equally near to two faces, FinestGrid::Under takes the earlier one.
    static constexpr std::array<PlaneBase, 6> all = {{{YPlane, Front, -x, y, -z},
                                                      {YPlane, Back, -x, -y, z},
                                                      {ZPlane, Front, -x, z, y},
                                                      {ZPlane, Back, x, -z, y},
                                                      {XPlane, Front, z, x, y},
                                                      {XPlane, Back, -z, -x, y}}};
    return all;
}

const PlaneBase& PlaneBase::Of(PlaneAxis plane, PlaneSide dir) {
    for (const PlaneBase& one : All())
        if (one.plane == plane && one.dir == dir) return one;
    throw std::out_of_range("There is no such face.");
}

// Depends on the face alone, so all quads of a face share one rotation.
Rotation QuadID::GetRotation() const {
    const PlaneBase& face = PlaneBase::Of(plane, direction);
    return LookRotation(face.zDir, face.yDir);
}

QuadCoords QuadID::GetCoords(int quadCount) const {
    const PlaneBase& face = PlaneBase::Of(plane, direction);
    // The middle of the cell, from -1 to 1 over the face. With 4 quads, x = 0 gives 1 / 4 - 1 =
    // -0.75 and x = 3 gives 0.75. The point lies on the cube, not on the sphere.
    const double across = (2.0 * x + 1) / quadCount - 1, along = (2.0 * y + 1) / quadCount - 1;
    return {face.yDir + face.xDir * across + face.zDir * along, face.xDir, face.yDir, face.zDir, 1.0 / quadCount};
}
