// Whole trees of scene objects, and directions.
#pragma once

#include "engine/math/Rotation.h"

class SceneObject;
class Transform;

class HierarchyUtility {
public:
    static void SetLayerRecursively(SceneObject& object, int layer);
    // Objects on `keepLayer` stay there; those below them are still visited.
    static void SetLayerRecursivelyExcept(SceneObject& object, int layer, int keepLayer);

    static void ApplyMatrix(Transform& transform, const Matrix4& matrix);  // local position, rotation and scale

    static bool IsParallel(const Vector3& a, const Vector3& b, float tolerance);  // or opposite; both of length 1
    static Vector3 GetPerpendicularDirection(const Vector3& direction);
};
