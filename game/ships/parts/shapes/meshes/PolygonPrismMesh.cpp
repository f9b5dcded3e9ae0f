/*
 * Extrudes the outline into a plate and passes it to the collider, the renderer or both. Points or
 * height changed directly take effect only with the next Rebuild.
 */
#include "game/ships/parts/shapes/meshes/PolygonPrismMesh.h"

#include "engine/graphics/Renderer.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/shapes/ShapeObject.h"
#include "game/ships/parts/shapes/meshes/MeshHelper.h"

COMPONENT(PolygonPrismMesh)

void PolygonPrismMesh::Initialize() {
    if (generateAtAwake) Rebuild();
}

void PolygonPrismMesh::SetPoints(std::vector<Vector3> outline) {
    points = std::move(outline);
    Rebuild();
}

void PolygonPrismMesh::Rebuild() {
    MeshData mesh = MeshHelper::BuildPrism(points, height);
    MeshCollider* collider = object().Get<MeshCollider>();
    // A visible plate isn't given a collider here, but one that is there follows the shape.
    if (!collider && colliderOnly) collider = &object().Add<MeshCollider>();
    if (collider) {
        // A copy, because the renderer may take the mesh over below.
        collider->mesh = std::make_shared<MeshData>(mesh);
        collider->Reshape();
    }
    if (colliderOnly) {
        if (Renderer* renderer = object().Get<Renderer>()) renderer->Destroy();
    } else {
        Cover(mesh, MeshHelper::White());
        MeshHelper::ApplyMesh(object(), std::move(mesh));
    }
}
