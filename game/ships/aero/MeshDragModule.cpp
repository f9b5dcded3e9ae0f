/*
 * Breaks the drag meshes of a part down into faces once, then answers each query for drag by
 * summing those faces against the flow. InitializeDrag has to come first, or there is nothing to
 * sum. Each mesh keeps its holder, so that GetDrag can turn the flow into the holder's space and
 * the sum back into the world. AddFixedFaces hands the same faces over in another space.
 */
#include <algorithm>

#include "engine/graphics/MeshData.h"
#include "engine/physics/Collider.h"
#include "game/ships/aero/DragModule.h"
#include "game/ships/parts/Part.h"

COMPONENT(MeshDragModule)

namespace {
constexpr float dragOfFaces = 0.64f;

// Directions and middles in the holder's space, areas in the world.
std::vector<Face> FacesOf(const MeshData& mesh, const Transform& holder) {
    FaceCollector faces;
    for (const auto& triangles : mesh.subMeshes)
        for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
            const Vector3 a = mesh.positions[triangles[i]], b = mesh.positions[triangles[i + 1]],
                          c = mesh.positions[triangles[i + 2]];
            // Edges taken into the world give the area, while the normal stays in the holder's
            // space to meet the local flow. Edges of 2 m and 3 m at a right angle count as 6 * 0.5
            // * 0.64 = 1.92.
            const Double3 ab = holder.VectorToWorld(Double3(b - a)), ac = holder.VectorToWorld(Double3(c - a));
            faces.AddFace({(a + b + c) / 3.0f, Normalized(glm::cross(b - a, c - a)),
                           float(Double3::Cross(ab, ac).magnitude()) * 0.5f * dragOfFaces});
        }
    return faces.ToArray();
}
}

void MeshDragModule::InitializeDrag(const std::vector<ColliderMesh>& meshes) {
    dragMeshes.clear();
    for (const auto& [holder, mesh] : meshes)
        dragMeshes.push_back({holder, holder->IsActive(), FacesOf(*mesh, holder->transform), mesh});
}

DragSample MeshDragModule::GetDrag(const Vector3& flow) const {
    DragSampleSum total;
    for (const DragMesh& one : dragMeshes) {
        const SceneObject* holder = one.holder.get();
        if (!one.isActive || !holder) continue;
        const Vector3 localFlow = FlowInSpaceOf(holder->transform, flow);
        DragSampleSum sum;
        for (const Face& face : one.faces) sum.Add(face.Evaluate(localFlow));
        total.Add(sum.ToWorldSample(holder->transform));
    }
    return total.ToSample();
}

// Pieces of a shape can move: they lie deeper than the shape's own colliders.
bool MeshDragModule::AddFixedFaces(const Transform& space, std::vector<Face>& faces) const {
    const auto isFixed = [this](const DragMesh& one) {
        const SceneObject* above = one.holder ? one.holder->parent() : nullptr;
        return above && (above == &object() || above->parent() == &object());
    };
    // Asked of all meshes before any face is added, so on false the caller's list is as it was.
    // Without meshes it returns true and adds nothing.
    if (!std::ranges::all_of(dragMeshes, isFixed)) return false;
    for (const DragMesh& one : dragMeshes)
        if (one.isActive)
            for (const Face& face : one.faces) faces.push_back(face.MovedTo(space, one.holder->transform));
    return true;
}

std::vector<Double3> MeshDragModule::Outline() const {
    std::vector<Double3> points;
    for (const DragMesh& one : dragMeshes)
        if (one.holder)
            for (const Vector3& point : one.mesh->positions)
                points.push_back(one.holder->transform.PointToWorld(Double3(point)));
    return points;
}

void MeshDragModule::TestDragSetup() {
    // The second true destroys the colliders for the wind alone once their meshes are taken.
    InitializeDrag(PartColliderUtility::GetColliderMeshes(*object().GetAbove<Part>(true), true).drag);
}

void MeshDragModule::TestSetupDrag(const std::function<void(const std::string&)>& report, const Part& part) {
    for (const Collider* collider : part.object().GetAllBelow<Collider>(true))
        if (collider->object().name == "Collider" || collider->object().name == "Drag") return;
    report(part.object().name + " / DragMesh has no colliders to use for drag");
}
