/*
 * Moves or rotates the selected part by three coloured handles, one for each of its axes.
 * ApplyInputs finds the grabbed handle on a press and passes further movement to DragMove or
 * DragRotate, which apply whole steps to the part and, turned or reflected, to its copies.
 * UpdateScale places the tool on its target and sizes it by the camera's distance. The sign of
 * that scale matters for the input as well, because grips and drag directions are read from the
 * scaled transforms.
 */
#include "game/screens/build/tools/MoveRotateGizmo.h"

#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/math/Directions.h"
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

COMPONENT(MoveRotateGizmo)

namespace {
constexpr double moveStep = 0.3125, rotateStep = 15;  // metres, degrees
constexpr int ringPoints = 9;                         // along its quarter circle

const Double3 axes[] = {Double3::right, Double3::up, Double3::forward};
const Colour colours[] = {Look::coral, Look::mint, Look::sky};

// 9 points make 8 chords, 11.25 degrees apart; point 4 lies at 45 degrees, about (0.71, 0, 0.71).
Double3 RingPoint(int i) {
    const double angle = pi / 2 * i / (ringPoints - 1);
    return {std::cos(angle), 0, std::sin(angle)};
}

// The same plane in which SymmetryPlacement mirrors a group, so the image stays true while both
// are edited.
Double3 MirrorNormal(const SymmetryOrigin& origin) { return origin.GetParentNode()->part->transform().right(); }

}

MoveRotateGizmo& MoveRotateGizmo::AddTo(Scene& scene, GizmoType type, ScreenInputs& inputs) {
    SceneObject& object = scene.Add(type == GizmoType::Move ? "Move Gizmo" : "Rotate Gizmo");
    MoveRotateGizmo& gizmo = object.Add<MoveRotateGizmo>();
    gizmo.type = type;
    gizmo.screenInputs = inputs;
    gizmo.scaler = object.AddChild("Scaler");
    // Each handle's own y is its axis, and rings reach from one of the other two axes to the third.
    const Rotation turns[] = {LookRotation(Double3::up, Double3::right), NoRotation(),
                              LookRotation(Double3::right, Double3::forward)};
    // The index ties colour, turn and handle to an entry of axes, and becomes the axis of a grip;
    // the four have to keep one order.
    for (int i = 0; i < 3; ++i) {
        SceneObject& handle =
            Handle::Add(*gizmo.scaler, type == GizmoType::Move ? "Move_Arrow" : "Turn_Ring", colours[i]);
        handle.transform.SetLocalRotation(turns[i]);
        gizmo.handles.push_back(handle);
    }
    gizmo.scaler->SetActive(false);
    return gizmo;
}

void MoveRotateGizmo::SetTarget(BuildNode& node) {
    targetNode = node;
    Place();
    scaler->SetActive(true);
}

void MoveRotateGizmo::ClearTarget() {
    targetNode = nullptr;
    holdingGizmo = false;
    scaler->SetActive(false);
}

void MoveRotateGizmo::Place() {
    const Part& part = *targetNode->part;
    // Rotation happens about the joint, so the rings stand there. The arrows sit on the centre of
    // mass.
    transform().SetPose(
        type == GizmoType::Rotate ? PivotOf(*targetNode) : part.transform().PointToWorld(Double3(part.centerOfMass)),
        part.transform().rotation());
}

// The point by which it hangs, else the middle of the tool
Double3 MoveRotateGizmo::PivotOf(const BuildNode& node) const {
    const Part& part = *node.part;
    return part.transform().PointToWorld(Double3(node.myMagnet ? node.myMagnet->position : part.centerOfMass));
}

// Input

void MoveRotateGizmo::ApplyInputs() {
    if (!targetNode) return;
    if (screenInputs->inputStart.size() == 1) {
        const Vector2 pointer = screenInputs->inputStart.front().position;
        // A press that misses gives an axis below 0, which lets go of the handle.
        grip = FindGrip(pointer);
        holdingGizmo = grip.axis >= 0;
        if (holdingGizmo) {
            usedT = Handle::InverseLerp(grip.from, grip.to, pointer);
            // One step for the whole drag, however many moves follow.
            UndoManager::CreateNewStep(type == GizmoType::Move ? "Move part" : "Rotate part");
        }
    }
    if (holdingGizmo && screenInputs->inputStay.size() == 1) {
        const Vector2 pointer = screenInputs->inputStay.front().position;
        type == GizmoType::Move ? DragMove(pointer) : DragRotate(pointer);
    }
    if (!screenInputs->inputEnd.empty()) holdingGizmo = false;
}

MoveRotateGizmo::Grip MoveRotateGizmo::FindGrip(Vector2 pointer) const {
    Grip best;
    float nearest = Handle::Reach();
    for (int i = 0; i < 3; ++i) {
        if (type == GizmoType::Move) {
            // The line runs in the scaler's frame, so it points the way the arrow is drawn even
            // where the scale is negative.
            ConsiderLine(best, nearest, i, scaler->transform, {}, axes[i], pointer);
            continue;
        }
        for (int j = 0; j + 1 < ringPoints; ++j)
            ConsiderLine(best, nearest, i, handles[i]->transform, RingPoint(j), RingPoint(j + 1), pointer);
    }
    return best;
}

void MoveRotateGizmo::ConsiderLine(Grip& best, float& nearest, int axis, const Transform& frame, const Double3& from,
                                   const Double3& to, Vector2 pointer) const {
    const Vector2 a = Handle::PixelOf(frame.PointToWorld(from)), b = Handle::PixelOf(frame.PointToWorld(to));
    const float distance = Handle::DistanceTo(a, b, pointer);
    if (!(distance < nearest)) return;  // also a line that points right at the camera
    nearest = distance;
    best = {axis, a, b};
}

void MoveRotateGizmo::DragMove(Vector2 pointer) {
    // Carries the scale along, so its length turns a share of the line into metres.
    const Double3 arrow = scaler->transform.VectorToWorld(axes[grip.axis]);
    const double length = arrow.magnitude();
    const float t = Handle::InverseLerp(grip.from, grip.to, pointer);
    // With a length of 5, a share of 0.15 is 0.75 m, or 2.4 steps, so the part moves 0.625 m.
    // usedT grows by 0.125 and the rest is kept for the next frame.
    const double steps = Handle::Steps((t - usedT) * length / moveStep);
    if (steps == 0) return;
    usedT += float(steps * moveStep / length);
    const Double3 offset = arrow * (steps * moveStep / length);
    Handle::PlayDragSound(lastDragSoundTime);
    BuildManager::main->builder->symmetry->ProcessModification(
        *targetNode,
        [&](BuildNode& node, const Double3& axis, double angle) {
            // An angle of 0 takes the offset unchanged. Radial copies get it turned by their place
            // round the axis, so the group opens or closes evenly.
            node.MoveBy(angle == 0 ? offset : AngleAxis(angle, axis) * offset, false);
        },
        [&](const SymmetryOrigin& origin, BuildNode& node) {
            node.MoveBy(Reflect(offset, MirrorNormal(origin)), false);
        });
}

// Half the screen's width and height along the ring is a full turn, however large it is drawn.
void MoveRotateGizmo::DragRotate(Vector2 pointer) {
    const float fullTurn = float(Screen::width() + Screen::height()) * 0.5f;
    // Degrees for one length of the grabbed chord. At 1920 by 1080 a full turn is 1500 pixels, so
    // a chord of 50 gives 12. A pointer 2 lengths along asks for 24 degrees, which rounds to 2
    // steps, or 30.
    const double perLength = glm::distance(grip.from, grip.to) / fullTurn * 360;
    const float t = Handle::InverseLerp(grip.from, grip.to, pointer);
    const double angle = Handle::Steps(perLength * (t - usedT) / rotateStep) * rotateStep;
    if (angle == 0) return;
    usedT += float(angle / perLength);
    // The finger goes from the ring's x towards its z, as the player sees them: mirrored rings turn the other way.
    const Transform& ring = handles[grip.axis]->transform;
    // If one of the two axes is mirrored the product changes sign, if both are it does not, just
    // as the ring appears on the screen.
    const Double3 turnAxis =
        Double3::Cross(ring.VectorToWorld(Double3::right), ring.VectorToWorld(Double3::forward)).normalized();
    Handle::PlayDragSound(lastDragSoundTime);
    BuildManager::main->builder->symmetry->ProcessModification(
        *targetNode,
        [&](BuildNode& node, const Double3& axis, double around) {
            // Each node turns about its own joint, so the copies stay fixed to their parents.
            node.RotateBy(PivotOf(node), around == 0 ? turnAxis : AngleAxis(around, axis) * turnAxis, angle, false);
        },
        [&](const SymmetryOrigin& origin, BuildNode& node) {
            // A mirrored turn runs the other way, hence the minus. With a normal along x and a
            // turn about up, the reflection leaves the axis as it is, and the image has to turn
            // about down.
            node.RotateBy(PivotOf(node), -Reflect(turnAxis, MirrorNormal(origin)), angle, false);
        });
}

void MoveRotateGizmo::UpdateScale() {
    // The target can be gone by now, and Place would read it.
    if (!targetNode) return scaler->SetActive(false);
    Place();
    const Double3 away = transform().position() - BuildManager::main->camera().cam->transform().position();
    const double size = away.magnitude() * 0.1;
    const Double3 before = scaler->transform.localScale();
    const auto side = [&](const Double3& axis, double now) {
        // While free, a handle points to the camera's side of the part, where it is easy to reach.
        // While held it keeps its sign, as a flip in mid-drag would reverse the movement.
        const bool positive = holdingGizmo ? now >= 0 : Double3::Dot(away, axis) < 0;
        return positive ? size : -size;
    };
    scaler->transform.SetLocalScale(
        {side(transform().right(), before.x), side(transform().up(), before.y), side(transform().forward(), before.z)});
    if (type == GizmoType::Move)
        for (const Ref<SceneObject>& arrow : handles) arrow->transform.SetLocalScale(Double3::one * Handle::Pulse());
}
