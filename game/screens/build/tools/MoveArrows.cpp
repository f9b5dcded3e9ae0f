/*
 * Shows arrows at a part's shape anchors and turns a drag along one into changes of its shape.
 * ShowArrows fills the pool of arrows, UpdateScale keeps them placed and sized, and ApplyInputs
 * leads a press through TryGrab, Drag and release. The state before and after a drag is recorded
 * for undo, for the part together with its symmetric copies.
 */
#include "game/screens/build/tools/MoveArrows.h"

#include "engine/graphics/Camera.h"
#include "engine/scene/Scene.h"
#include "game/screens/build/BuildManager.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/symmetry/BuildSymmetry.h"
#include "game/screens/build/tools/Handle.h"
#include "game/screens/build/undo/UndoManager.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/parts/Part.h"
#include "game/tools/ui/Look.h"
#include "game/tools/ui/screens/ScreenInputs.h"

COMPONENT(MoveArrows)

namespace {
constexpr double step = 0.25, tip = 1.25;  // of the shape; of an arrow
}

MoveArrows& MoveArrows::AddTo(Scene& scene, ScreenInputs& inputs) {
    MoveArrows& made = scene.Add("Shape Arrows").Add<MoveArrows>();
    made.screenInputs = inputs;
    return made;
}

void MoveArrows::ShowArrows(BuildNode& node, std::vector<ShapeAnchor> anchors) {
    // Puts the old arrows to sleep first, as the new part may have fewer anchors; UpdateScale
    // wakes those it needs.
    ClearArrows();
    targetNode = node;
    shownAnchors = std::move(anchors);
    while (arrows.size() < shownAnchors.size()) {
        SceneObject& arrow = object().AddChild("Arrow");
        Handle::Add(arrow, "Shape_Arrow", Look::amber);
        arrows.push_back(arrow);
    }
    UpdateScale();
}

void MoveArrows::ClearArrows() {
    for (const Ref<SceneObject>& arrow : arrows) arrow->SetActive(false);
    targetNode = nullptr;
    shownAnchors.clear();
    holdingGizmo = false;
}

void MoveArrows::UpdateScale() {
    const Double3 eye = BuildManager::main->camera().cam->transform().position();
    for (std::size_t i = 0; i < shownAnchors.size(); ++i) {
        Transform& arrow = arrows[i]->transform;
        arrow.object.SetActive(shownAnchors[i].isEnabled());
        arrow.SetPosition(shownAnchors[i].getPosition());
        arrow.LookAlong(shownAnchors[i].getDirection());
        // Growing with the distance keeps the size on the screen about equal: 100 away gives a
        // scale of 9.
        arrow.SetLocalScale(Double3::one * (Double3::Distance(eye, arrow.position()) * 0.09));
        // The pulse goes to the child, because the arrow's own scale is what TryGrab keeps for the
        // drag.
        arrow.object.child(0).transform.SetLocalScale(Double3::one * Handle::Pulse());
    }
}

void MoveArrows::ApplyInputs() {
    if (!targetNode) return ClearArrows();
    const bool movesView = screenInputs->inputStay.size() > 1;  // by two fingers: no arrow is held any more
    if (!movesView && screenInputs->inputStart.size() == 1) TryGrab(screenInputs->inputStart.front().position);
    if (!holdingGizmo) return;
    if (screenInputs->inputStay.size() == 1) Drag(screenInputs->inputStay.front().position);
    // Goes on holding until one finger lifts or a second one starts to move the view. Both ways
    // lead to the record below, which closes the one begun in TryGrab.
    if (!movesView && screenInputs->inputEnd.size() != 1) return;
    holdingGizmo = false;
    UndoManager::RecordPartChange_AfterStep(EditedParts());
}

void MoveArrows::TryGrab(Vector2 pointer) {
    float nearest = Handle::Reach();
    for (std::size_t i = 0; i < shownAnchors.size(); ++i) {
        const Transform& arrow = arrows[i]->transform;
        if (!arrow.object.activeSelf()) continue;
        const Vector2 from = Handle::PixelOf(arrow.position()), to = Handle::PixelOf(arrow.PointToWorld({0, 0, tip}));
        const float distance = Handle::DistanceTo(from, to, pointer);
        // Written as a negation so that a distance that is not a number is passed over too.
        if (!(distance < nearest)) continue;
        nearest = distance;
        holdingGizmo = true;
        heldArrow = i;
        // The line on the screen is frozen here. The arrow travels with the shape, and measuring
        // against its new place would count the movement twice.
        dragStart = from, dragEnd = to;
        dragScale = arrow.localScale().x;
        dragT = Handle::InverseLerp(from, to, pointer);
    }
    // Has to come before the first Drag, so that it catches the shape as it was.
    if (holdingGizmo) UndoManager::RecordPartChange_Start(EditedParts());
}

void MoveArrows::Drag(Vector2 pointer) {
    const float t = Handle::InverseLerp(dragStart, dragEnd, pointer);
    // With a scale of 2, a pointer 0.3 further along gives 0.6, or 2.4 steps, so 0.5 is applied.
    // dragT then grows by 0.25, and the remaining 0.05 counts towards the next step.
    const double amount = Handle::Steps((t - dragT) * dragScale / step) * step;
    if (amount == 0) return;
    dragT += float(amount / dragScale);
    // Radial and mirrored copies get the same amount without any turning, since the anchor's
    // callback receives the part that it has to change.
    const auto apply = [&](BuildNode& node) { shownAnchors[heldArrow].onDrag(*node.part, float(amount)); };
    BuildManager::main->builder->symmetry->ProcessModification(
        *targetNode, [&](BuildNode& node, const Double3&, double) { apply(node); },
        [&](const SymmetryOrigin&, BuildNode& node) { apply(node); });
}

std::vector<Component*> MoveArrows::EditedParts() const {
    std::vector<Component*> parts = {targetNode->part};
    for (Part* copy : BuildManager::main->builder->symmetry->GetSymmetricalParts(*targetNode->part))
        parts.push_back(copy);
    return parts;
}
