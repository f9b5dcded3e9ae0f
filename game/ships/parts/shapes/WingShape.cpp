/*
 * Holds the measures of a wing within bounds while handles pull at them, places the handles and
 * lays the texture coordinates of the skin. AnchorsOf joins these: each anchor asks the wing for
 * its place and direction and passes a step on together with its handle. A positive step goes
 * along DirectionOf and makes the wing larger, whichever handle it is.
 */
#include "game/ships/parts/shapes/WingShape.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "game/ships/parts/SavedValues.h"
#include "game/ships/parts/shapes/meshes/MeshHelper.h"

namespace {
// The lower bound wins where both exclude each other.
float Within(float value, float lowest, float highest) { return std::max(std::min(value, highest), lowest); }
}

void WingShape::Pull(Handle handle, float step) {
    // Each root edge stays between 0.25 and this distance from the origin, so with the default
    // limit of 16 the root chord runs from 0.5 to 16.
    const float half = maxLengthBase / 2;
    switch (handle) {
        case RootTrailing: base_Backward = Within(base_Backward - step, -half, -0.25f); break;
        case RootLeading: base_Forward = Within(base_Forward + step, 0.25f, half); break;
        case TipLeading:
            // The tip edges are bound to each other: at least 0.5 apart and at most maxLengthTip.
            // With a trailing edge at 7.8 the lowest value is 8.3 and the highest 8; the lowest
            // wins, so the chord does not turn over.
            tip_Forward = Within(tip_Forward + step, tip_Backward + 0.5f, std::min(tip_Backward + maxLengthTip, half));
            break;
        case TipTrailing:
            tip_Backward = Within(tip_Backward - step, std::max(tip_Forward - maxLengthTip, -half), tip_Forward - 0.5f);
            break;
        // The lower bound also keeps the width fit to be a divisor in LaySheets.
        case Span: width = Within(width + step, 0.75f, maxWidth); break;
    }
}

Vector3 WingShape::PlaceOf(Handle handle) const {
    switch (handle) {
        case RootTrailing: return {base_Backward, 0, 0};
        case RootLeading: return {base_Forward, 0, 0};
        case TipLeading: return {tip_Forward, width, 0};
        case TipTrailing: return {tip_Backward, width, 0};
        // Span sits at the middle of the tip chord, by default at x = -0.25.
        default: return {(tip_Forward + tip_Backward) / 2, width, 0};
    }
}

Vector3 WingShape::DirectionOf(Handle handle) {
    if (handle == Span) return {0, 1, 0};
    return {handle == RootLeading || handle == TipLeading ? 1 : -1, 0, 0};
}

void WingShape::LaySheets(MeshData& mesh) const {
    const float chord = (baseSize() + tipSize()) / 2 / MeshHelper::metre, span = width / MeshHelper::metre;
    // Whole sheets, at least one each way. A mean chord of 6 gives 3 columns of 2, and a span of 5
    // gives round(6.25) = 6 rows of about 0.83.
    const float columns = std::max(1.0f, std::round(chord / 2)), rows = std::max(1.0f, std::round(span / 0.8f));
    mesh.coordinates[0].clear();
    for (const Vector3& position : mesh.positions) {
        const float share = position.y / width;
        const float back = std::lerp(base_Backward, tip_Backward, share),
                    size = std::lerp(baseSize(), tipSize(), share);
        // Along the chord this runs from 1 at the trailing edge to 2 at the leading edge, along
        // the span from 0 to 1. At the default root, x = 0.5 gives 1 + 1.5 / 3 = 1.5.
        mesh.coordinates[0].emplace_back(0, 0, 1 + (position.x - back) / size, share);
    }
    mesh.coordinates[1].assign(mesh.positions.size(), {columns, rows, chord / columns, span / rows});
}

SavedValues WingShape::SavedMeasures() {
    return {SavedNumber("width", width), SavedNumber("base_forward", base_Forward),
            SavedNumber("base_backward", base_Backward), SavedNumber("tip_forward", tip_Forward),
            SavedNumber("tip_backward", tip_Backward)};
}

std::vector<ShapeAnchor> AnchorsOf(const WingShape& wing, const SceneObject& object,
                                   const std::function<void(Part&, WingShape::Handle, float)>& pull) {
    // The anchors refer to the wing and the object, so both must outlive them; in return they
    // follow each change of shape. The handle is copied, as it ends with its turn of the loop.
    std::vector<ShapeAnchor> anchors;
    for (int i = 0; i < WingShape::handles; ++i) {
        const auto handle = WingShape::Handle(i);
        anchors.push_back(
            {[&, handle] { return object.transform.PointToWorld(Double3(wing.PlaceOf(handle))); },
             [&, handle] { return object.transform.VectorToWorld(Double3(WingShape::DirectionOf(handle))); },
             [] { return true; }, [=](Part& part, float step) { pull(part, handle, step); }});
    }
    return anchors;
}
