/*
 * Gathers bodies into one MeshData and hangs the finished mesh on a scene object. Reserve makes
 * room, Add appends a body behind those already there, and ApplyMesh takes the data over and draws
 * it with the white material. White and Dark look their material up on the first call and hand out
 * the same reference afterwards.
 */
#include "game/parts/shapes/MeshHelper.h"

#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/shapes/Body.h"
#include "engine/shapes/Shape.h"
#include "engine/shapes/ShapeObject.h"

const ShapeMaterial& MeshHelper::White() {
    static const ShapeMaterial& white = Shapes::MaterialNamed("parts", "white");
    return white;
}

const ShapeMaterial& MeshHelper::Dark() {
    static const ShapeMaterial& dark = Shapes::MaterialNamed("parts", "dark");
    return dark;
}

void MeshHelper::Reserve(MeshData& mesh, std::size_t corners) {
    mesh.positions.reserve(corners);
    mesh.normals.reserve(corners);
    mesh.colours.reserve(corners);
    for (const int used : {0, 2, 3}) mesh.coordinates[std::size_t(used)].reserve(corners);
    mesh.subMeshes.resize(1);
    mesh.subMeshes[0].reserve(corners * 3);
}

void MeshHelper::Add(const Body& body, const ShapeMaterial& material, MeshData& mesh) {
    const auto first = std::uint32_t(mesh.positions.size());
    for (const Body::Vertex& vertex : body.vertices) {
        mesh.positions.emplace_back(vertex.position);
        mesh.normals.emplace_back(vertex.normal);
    }
    mesh.coordinates[0].resize(mesh.positions.size());
    mesh.subMeshes.resize(1);
    // A body counts its corners from zero, so they move up by what the mesh held before: after 24
    // corners, triangle 0 1 2 becomes 24 25 26.
    for (const std::uint32_t corner : body.triangles) mesh.subMeshes[0].push_back(first + corner);
    Cover(mesh, material, first);
}

void MeshHelper::ApplyMesh(SceneObject& object, MeshData data) {
    Renderer* renderer = object.Get<Renderer>();
    if (!renderer) renderer = &object.Add<Renderer>();
    renderer->materials = {MaterialOf(White())};
    renderer->mesh = std::make_shared<Mesh>(std::move(data));
}
