// Names a piece of a planet's surface: a face of the cube and a cell of the grid on it.
#pragma once

#include <array>
#include <functional>

#include "game/space/terrain/heights/TerrainProjection.h"

enum class PlaneAxis { XPlane, YPlane, ZPlane };
enum class PlaneSide { Back, Front };

// A face of the cube with its axes: x and z along it, y outwards.
struct PlaneBase {
    PlaneAxis plane;
    PlaneSide dir;
    Double3 xDir, yDir, zDir;

    static const std::array<PlaneBase, 6>& All();  // in the order of the terrain's base quads
    static const PlaneBase& Of(PlaneAxis plane, PlaneSide dir);
    Double3 ToPlaneSpace(const Double3& p) const {
        return {Double3::Dot(p, xDir), Double3::Dot(p, yDir), Double3::Dot(p, zDir)};
    }
};

struct QuadID {
    PlaneAxis plane = PlaneAxis::YPlane;
    PlaneSide direction = PlaneSide::Front;
    int x = 0, y = 0;

    Rotation GetRotation() const;
    QuadCoords GetCoords(int quadCount) const;  // with so many along each edge of the face
    auto operator<=>(const QuadID&) const = default;
};

template <> struct std::hash<QuadID> {
    std::size_t operator()(const QuadID& id) const {
        return ((std::size_t(id.x) * 2654435761u) ^ (std::size_t(id.y) << 20)) * 8 + int(id.plane) * 2 +
               int(id.direction);
    }
};
