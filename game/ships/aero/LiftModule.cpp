/*
 * Measures how large a lifting surface is and where its lift acts, and writes that straight into
 * the module's fields. The source type decides how: a marker also sets the direction, an outline
 * leaves it as it was, and custom values stay untouched. A missing marker or prism throws.
 */
#include "game/ships/aero/LiftModule.h"

#include <stdexcept>

#include "game/ships/parts/shapes/meshes/PolygonPrismMesh.h"

COMPONENT(LiftModule)
COMPONENT(ControlSurfaceModule)

void LiftModule::CalculateLiftArea() {
    switch (liftAreaSourceType) {
        case LiftAreaSourceType::Transform: return MeasureMarker();
        case LiftAreaSourceType::PolygonMeshGenerator: return MeasureOutline();
        case LiftAreaSourceType::Custom: return;
    }
    throw std::out_of_range("liftAreaSourceType");
}

void LiftModule::MeasureMarker() {
    if (!area) throw std::runtime_error("LiftModule has no area");
    const Transform& marker = area->transform;
    // Six decimals: leftovers of a rotation such as 1e-17 become 0.
    const auto rounded = [](double value) { return float(std::nearbyint(value * 1e6) / 1e6); };
    const Double3 direction = transform().DirectionToLocal(marker.up());
    liftArea = float(std::abs(marker.localScale().x * marker.localScale().z));
    centerOfLift = transform().PointToLocal(marker.position());
    liftDirection = {rounded(direction.x), rounded(direction.y), rounded(direction.z)};
}

// The outline lies in the x-z plane, the last corner joined to the first.
void LiftModule::MeasureOutline() {
    const PolygonPrismMesh* prism = object().GetBelow<PolygonPrismMesh>();
    if (!prism) throw std::runtime_error("No PolygonMeshGenerator found in children");
    double doubled = 0;
    Double3 sum;
    for (std::size_t i = 0; i < prism->points.size(); ++i) {
        const Double3 a(prism->points[i]), b(prism->points[(i + 1) % prism->points.size()]);
        // Twice the signed area of the triangle between this edge and the origin. Corners (0,0),
        // (2,0), (2,1), (0,1) give 0 + 2 + 2 + 0 = 4, so the area is 2.
        const double share = a.x * b.z - b.x * a.z;
        doubled += share;
        sum += (a + b) * share;
    }
    if (doubled == 0) return;  // nothing that could carry
    liftArea = float(std::abs(doubled) / 2);
    // In that example the sum is (12, 6), and divided by 3 * 4 it gives the middle (1, 0.5).
    // Corners in the opposite order flip both signs, which cancel.
    centerOfLift = transform().PointToLocal(prism->transform().PointToWorld(sum / (3 * doubled)));
}
