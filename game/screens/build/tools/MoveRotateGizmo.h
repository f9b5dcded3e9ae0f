// Three arrows that move a branch along its own axes, or three rings that turn it about them. Copies follow.
#pragma once

#include "engine/scene/SceneObject.h"
#include "game/screens/build/tree/BuildNode.h"

class GameCamera;
class ScreenInputs;

class MoveRotateGizmo : public Component {
public:
    enum class GizmoType { Move, Rotate };
    static MoveRotateGizmo& AddTo(Scene& scene, GizmoType type, ScreenInputs& inputs);

    void SetTarget(BuildNode& node);
    void ClearTarget();
    Part* SelectedPart() const { return targetNode ? targetNode->part : nullptr; }
    bool holdingGizmo = false;  // an arrow or ring is held

    // Once a frame: before the part builder reads its input, and after the camera has moved
    void ApplyInputs();
    void UpdateScale();

private:
    // The handle under the pointer: a line on the screen, and the axis it stands for
    struct Grip {
        int axis = -1;
        Vector2 from{0}, to{0};
    };
    Grip FindGrip(Vector2 pointer) const;
    void ConsiderLine(Grip& best, float& nearest, int axis, const Transform& frame, const Double3& from,
                      const Double3& to, Vector2 pointer) const;
    void Place();
    Double3 PivotOf(const BuildNode& node) const;
    void DragMove(Vector2 pointer);
    void DragRotate(Vector2 pointer);

    GizmoType type = GizmoType::Move;
    Ref<ScreenInputs> screenInputs;
    Ref<SceneObject> scaler;  // as large as its distance needs; mirrored so that the axes point to the camera
    std::vector<Ref<SceneObject>> handles;  // x, y, z
    Ref<BuildNode> targetNode;
    Grip grip;
    float usedT = 0;  // of the grip's line: already turned into movement
    double lastDragSoundTime = 0;
};
