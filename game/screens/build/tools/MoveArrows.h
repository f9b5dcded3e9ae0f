// Arrows that pull a part into shape: one at each of its handles, as long as it is selected alone. Copies follow.
#pragma once

#include "engine/scene/SceneObject.h"
#include "game/screens/build/tree/BuildNode.h"
#include "game/ships/parts/shapes/ShapeAnchor.h"

class ScreenInputs;

class MoveArrows : public Component {
public:
    static MoveArrows& AddTo(Scene& scene, ScreenInputs& inputs);

    void ShowArrows(BuildNode& node, std::vector<ShapeAnchor> anchors);
    void ClearArrows();
    bool holdingGizmo = false;

    void ApplyInputs();
    void UpdateScale();

private:
    void TryGrab(Vector2 pointer);
    void Drag(Vector2 pointer);
    std::vector<Component*> EditedParts() const;

    Ref<ScreenInputs> screenInputs;
    Ref<BuildNode> targetNode;
    std::vector<ShapeAnchor> shownAnchors;
    std::vector<Ref<SceneObject>> arrows;  // one for each; spare ones sleep
    std::size_t heldArrow = 0;
    Vector2 dragStart{0}, dragEnd{0};  // pixels
    double dragScale = 1;
    float dragT = 0;  // already applied
};
