#include "game/ships/aero/DragCoverArea.h"

#include <algorithm>

COMPONENT(DragCoverArea)

namespace {
constexpr double wall = 0.01;   // so that nothing encloses itself, or another one as wide
constexpr double seam = 0.001;  // an engine may end exactly where its wall does: the last digit mustn't decide
}

bool DragCoverArea::PointsInsideArea(const Double3& point) const {
    if (!area) return false;
    const Double3 local = area->transform().PointToLocal(point);
    const auto& points = area->points;
    for (std::size_t i = 0; i + 1 < points.size(); ++i) {
        const auto &a = points[i], &b = points[i + 1];
        if (local.y < a.height - seam || local.y > b.height + seam) continue;
        const double share = std::clamp((local.y - a.height) / (b.height - a.height), 0.0, 1.0);
        const double radius = a.radius + share * (b.radius - a.radius) - wall;
        if (radius > 0 && local.x * local.x + local.z * local.z < radius * radius) return true;
    }
    return false;
}

bool DragCoverArea::IsFullyEnclosed(const DragModule& module) const {
    return std::ranges::all_of(module.Outline(), [this](const Double3& point) { return PointsInsideArea(point); });
}
