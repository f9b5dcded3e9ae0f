/*
 * Tilts the upward direction against the slopes measured along two level directions at right
 * angles.
 */
#include "game/space/planets/HeightSource.h"

Vector3 HeightSource::GetTerrainNormal(const Double3& position) const {
    constexpr double step = 0.5;  // metres to each side
    const Double3 up = position.normalized();
    // Crossing two nearly parallel vectors gives almost nothing to normalize, so near the y axis
    // the x axis takes over.
    const Double3 across = Double3::Cross(std::abs(up.y) < 0.9 ? Double3{0, 1, 0} : Double3{1, 0, 0}, up).normalized();
    const Double3 along = Double3::Cross(up, across);
    const auto slope = [&](const Double3& way) {
        return (GetTerrainHeight(position + way * step) - GetTerrainHeight(position - way * step)) / (2 * step);
    };
    return Vector3((up - across * slope(across) - along * slope(along)).normalized());
}
