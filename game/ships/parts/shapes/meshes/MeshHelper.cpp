/*
 * Puts meshes together and shows them: bodies are appended to a mesh, outlines become prisms, and
 * ApplyMesh hands the result to an object's renderer. BuildPrism fills only positions, normals and
 * triangles, so a prism that is to be seen has to go through Cover before ApplyMesh.
 */
#include "game/ships/parts/shapes/meshes/MeshHelper.h"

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
    for (auto& coordinates : mesh.coordinates) coordinates.reserve(corners);
    mesh.subMeshes.resize(1);
    // Fits bands with two rows each: 2 rows of 13 corners enclose 12 quads, which take 72 indices
    // of the 26 * 3 = 78 reserved.
    mesh.subMeshes[0].reserve(corners * 3);
}

void MeshHelper::Add(const Body& body, const ShapeMaterial& material, MeshData& mesh) {
    // The body counts its corners from 0, so its indices move up by the number already in the
    // mesh.
    const auto first = std::uint32_t(mesh.positions.size());
    for (const Body::Vertex& vertex : body.vertices) {
        mesh.positions.emplace_back(vertex.position);
        mesh.normals.emplace_back(vertex.normal);
    }
    for (const int used : {0, 1}) mesh.coordinates[std::size_t(used)].resize(mesh.positions.size());
    mesh.subMeshes.resize(1);
    for (const std::uint32_t corner : body.triangles) mesh.subMeshes[0].push_back(first + corner);
    Cover(mesh, material, first);
}

MeshData MeshHelper::BuildPrism(const std::vector<Vector3>& outline, float height) {
    MeshData mesh;
    std::vector<std::uint32_t>& triangles = mesh.subMeshes.emplace_back();
    const auto add = [&](const Vector3& corner, float y, const Vector3& normal) {
        mesh.positions.emplace_back(corner.x, y, corner.z);
        mesh.normals.push_back(normal);
        return std::uint32_t(mesh.positions.size() - 1);
    };
    const float half = height / 2;
    for (const bool isTop : {false, true}) {
        const auto first = std::uint32_t(mesh.positions.size());
        for (const Vector3& corner : outline) {
            const std::uint32_t last = add(corner, isTop ? half : -half, {0, isTop ? 1 : -1, 0});
            // The fan round the first corner starts with the third: 4 corners give (0, 1, 2) and
            // (0, 2, 3). The bottom swaps the last two so that it faces down.
            if (last < first + 2) continue;
            if (isTop) triangles.insert(triangles.end(), {first, last - 1, last});
            else triangles.insert(triangles.end(), {first, last, last - 1});
        }
    }
    for (std::size_t i = 0; i < outline.size(); ++i) {
        // side is the edge turned by a quarter, which points outwards for a clockwise outline.
        const Vector3 &from = outline[i], &to = outline[(i + 1) % outline.size()],
                      side(from.z - to.z, 0, to.x - from.x);
        const float length = glm::length(side);
        // Two equal corners in a row have no direction, and dividing by their zero length would
        // give NaN.
        const Vector3 normal = length > 1e-5f ? side / length : Vector3(0);
        // Sides don't share corners with the caps or each other, since their normals differ: an
        // outline of 4 makes 8 + 16 = 24.
        const std::uint32_t corner = add(from, -half, normal);
        add(to, -half, normal), add(to, half, normal), add(from, half, normal);
        triangles.insert(triangles.end(), {corner, corner + 1, corner + 2, corner + 2, corner + 3, corner});
    }
    return mesh;
}

void MeshHelper::ApplyMesh(SceneObject& object, MeshData data) {
    Renderer* renderer = object.Get<Renderer>();
    if (!renderer) renderer = &object.Add<Renderer>();
    if (renderer->materials.empty()) renderer->materials = {MaterialOf(White())};  // else it wears what it was given
    renderer->mesh = std::make_shared<Mesh>(std::move(data));
}
