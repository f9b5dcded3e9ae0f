// Directions of scene objects, and elements placed by any of their points.
// Such a point is a fraction of the rectangle: {0, 0} is the lower left corner, {1, 1} the upper right one.
#pragma once

#include "engine/math/Rotation.h"

class RectTransform;
class Transform;

class TransformUtility {
public:
    // Into the world by turn and scale, then without the size of the scale.
    static Double3 TransformVectorUnscaled(const Transform& transform, const Double3& vector);

    static Double3 GetWorldPointInRect(const RectTransform& rect, Vector2 point);

    // `point` of the element lies at `position`, measured from `parentPoint` of its parent.
    static void SetPositionByPivots(RectTransform& rect, Vector2 position, Vector2 point, Vector2 parentPoint);
    static Vector2 GetPositionByPivots(const RectTransform& rect, Vector2 point, Vector2 parentPoint);
    // The same for the element as it stands in the space of `other`
    static Vector2 GetPositionByPivotsRelativeTo(const RectTransform& rect, const Transform& other, Vector2 point,
                                                 Vector2 parentPoint);
    // Measured from the parent's pivot
    static void SetPositionByPivot(RectTransform& rect, Vector2 position, Vector2 point);
};
