/*
 * Sets layers through a whole tree, splits a matrix into a transform's pose and scale, and finds
 * directions at right angles.
 */
#include "game/tools/core/scene/HierarchyUtility.h"

#include "engine/scene/SceneObject.h"

void HierarchyUtility::SetLayerRecursively(SceneObject& object, int layer) {
    // Keeping the layer that is being set changes nothing for objects already on it, so the whole
    // tree ends up there.
    SetLayerRecursivelyExcept(object, layer, layer);
}

void HierarchyUtility::SetLayerRecursivelyExcept(SceneObject& object, int layer, int keepLayer) {
    if (object.layer != keepLayer) object.layer = layer;
    for (int i = 0; i < object.childCount(); ++i) SetLayerRecursivelyExcept(object.child(i), layer, keepLayer);
}

void HierarchyUtility::ApplyMatrix(Transform& transform, const Matrix4& matrix) {
    // Columns 0 to 2 are the scaled axes, column 3 the position.
    const auto column = [&](int i) { return FromGlm(glm::dvec3(matrix[i])); };
    transform.SetLocalPose(column(3), LookRotation(column(2), column(1)));
    transform.SetLocalScale({glm::length(matrix[0]), glm::length(matrix[1]), glm::length(matrix[2])});
}

bool HierarchyUtility::IsParallel(const Vector3& a, const Vector3& b, float tolerance) {
    return std::abs(std::abs(glm::dot(a, b)) - 1) <= tolerance;
}

Vector3 HierarchyUtility::GetPerpendicularDirection(const Vector3& direction) {
    const Vector3 up(0, 1, 0), right(1, 0, 0);
    // Within about 18 degrees of up or down (a dot product from 0.95) the cross product with up
    // gets short, so right takes its place.
    return Normalized(glm::cross(direction, IsParallel(direction, up, 0.05f) ? right : up));
}
