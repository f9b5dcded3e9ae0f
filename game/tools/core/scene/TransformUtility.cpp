/*
 * Converts between positions of a rectangle's pivot and positions of its other points. FromPivot
 * gives the offset both ways: setters subtract the element's own offset, getters add it, and the
 * parent's is treated the other way round.
 */
#include "game/tools/core/scene/TransformUtility.h"

#include "engine/canvas/RectTransform.h"

namespace {
// From the pivot of the rectangle to one of its points
Vector2 FromPivot(const RectTransform& rect, Vector2 point) { return rect.size() * (point - rect.pivot()); }
}

Double3 TransformUtility::TransformVectorUnscaled(const Transform& transform, const Double3& vector) {
    const Double3 world = transform.VectorToWorld(vector), scale = transform.scale();
    // Dividing by the absolute scale removes its size but keeps a mirroring.
    return {world.x / std::abs(scale.x), world.y / std::abs(scale.y), world.z / std::abs(scale.z)};
}

Double3 TransformUtility::GetWorldPointInRect(const RectTransform& rect, Vector2 point) {
    const Vector2 local = FromPivot(rect, point);
    return rect.transform().PointToWorld({local.x, local.y, 0});
}

void TransformUtility::SetPositionByPivots(RectTransform& rect, Vector2 position, Vector2 point, Vector2 parentPoint) {
    // In a parent of 200 by 100 with a central pivot, {10, 10} from its lower left corner is {-90,
    // -40} from the pivot.
    SetPositionByPivot(rect, position + FromPivot(*rect.parent(), parentPoint), point);
}
Vector2 TransformUtility::GetPositionByPivots(const RectTransform& rect, Vector2 point, Vector2 parentPoint) {
    // Undoes SetPositionByPivots when given the same two points.
    return rect.localPosition() + FromPivot(rect, point) - FromPivot(*rect.parent(), parentPoint);
}
Vector2 TransformUtility::GetPositionByPivotsRelativeTo(const RectTransform& rect, const Transform& other,
                                                        Vector2 point, Vector2 parentPoint) {
    // Stands in for localPosition; the parent's offset still comes from the element's own parent.
    const Vector2 there(Vector3(other.PointToLocal(rect.transform().position())));
    return there + FromPivot(rect, point) - FromPivot(*rect.parent(), parentPoint);
}
void TransformUtility::SetPositionByPivot(RectTransform& rect, Vector2 position, Vector2 point) {
    rect.SetLocalPosition(position - FromPivot(rect, point));
}
