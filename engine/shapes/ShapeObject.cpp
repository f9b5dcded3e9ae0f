/*
 * Puts finished shapes into scenes and turns their meshes into what a renderer takes. AddShape
 * walks down the tree of pieces and gives each object its renderer, its colliders and its child
 * objects. MeshOf merges sub-meshes by surface and writes the finish of their materials into the
 * vertices, while MaterialsOf lists one shared material for each surface. Both take their order
 * from Surfaces, so sub-mesh and material match by index.
 */
#include "engine/shapes/ShapeObject.h"

#include <algorithm>
#include <map>

#include "engine/graphics/Renderer.h"
#include "engine/physics/Collider.h"
#include "engine/scene/AtStart.h"
#include "engine/scene/Template.h"
#include "engine/shapes/Shape.h"
#include "engine/shapes/ShapeMaterial.h"

namespace {
// The surfaces of a piece without repeats, and for each of its sub-meshes which one it is.
struct Surfaces {
    // Materials with the surfaces A, B, A give the names A, B and the indices 0, 1, 0.
    explicit Surfaces(const ShapePiece& piece) {
        for (const ShapeMaterial* material : piece.materials) {
            const auto known = std::find(names.begin(), names.end(), material->surface);
            of.push_back(std::size_t(known - names.begin()));
            if (known == names.end()) names.push_back(material->surface);
        }
    }
    std::vector<std::string> names;
    std::vector<std::size_t> of;
};

// ShapeSurface.glsl reads them.
struct Finish {
    // The fourth number of glow is its strength by day; the one by night travels in surface.
    explicit Finish(const ShapeMaterial& material)
        : colour(material.colour, 1),
          glow(material.glow, material.glowByDay),
          surface(material.paint, material.smoothness, material.metal, material.glowByNight) {}
    glm::vec4 colour, glow, surface;
};

// Channels 2 and 3 must already be as long as the positions.
void WriteFinish(MeshData& data, std::size_t vertex, const Finish& finish) {
    data.coordinates[2][vertex] = finish.glow;
    data.coordinates[3][vertex] = finish.surface;
}

// The mesh is the piece's own or one of its coarser ones; either way its sub-meshes must follow
// the order of piece.materials.
MeshData Merge(const ShapePiece& piece, const MeshData& mesh) {
    const Surfaces surfaces(piece);
    MeshData data = mesh;
    data.subMeshes.assign(surfaces.names.size(), {});
    data.coordinates[2].resize(data.positions.size());
    data.coordinates[3].resize(data.positions.size());
    // These lists end at the last body that wrote to them. One in use is filled up with zeros, an
    // empty one stays empty.
    for (const int used : {0, 1})
        if (!data.coordinates[used].empty()) data.coordinates[used].resize(data.positions.size());
    for (std::size_t i = 0; i < piece.materials.size(); ++i) {
        const auto& triangles = mesh.subMeshes[i];
        const Finish finish(*piece.materials[i]);
        // A vertex is written once for each triangle that uses it, with the same values each time.
        for (const std::uint32_t vertex : triangles) WriteFinish(data, vertex, finish);
        auto& merged = data.subMeshes[surfaces.of[i]];
        merged.insert(merged.end(), triangles.begin(), triangles.end());
    }
    return data;
}

void AddRenderer(SceneObject& object, const ShapePiece& piece) {
    if (piece.mesh.positions.empty()) return;
    object.Add<Renderer>([&](Renderer& renderer) {
        renderer.mesh = MeshOf(piece);
        renderer.materials = MaterialsOf(piece);
    });
}

void AddColliders(SceneObject& object, const ShapePiece& piece) {
    const char* const names[] = {"Collider", "Drag", "Convex"};  // as ShapeCollider::Kind
    for (const ShapeCollider& collider : piece.colliders) {
        std::vector<Double3> points;
        for (const Vector3& point : collider.points) points.emplace_back(point);
        object.AddChild(names[collider.kind]).Add<ConvexCollider>([&](ConvexCollider& solid) {
            solid.hull = Hull(std::move(points));
        });
    }
}

// A child that is already there keeps whatever else it has, but its pose is overwritten with that
// of the piece.
void AddPiece(SceneObject& object, const ShapePiece& piece) {
    AddRenderer(object, piece);
    AddColliders(object, piece);
    for (const ShapePiece& inner : piece.pieces) {
        SceneObject* known = object.FindChild(inner.name);
        SceneObject& child = known ? *known : object.AddChild(inner.name);
        child.transform.SetLocalPose(inner.position, FromEuler(inner.turn));
        AddPiece(child, inner);
    }
}

AT_START {
    Template::Extend("shape",
                     [](const std::string& name, SceneObject& object) { AddShape(object, Shapes::Get(name)); });
};
}

void AddShape(SceneObject& object, const Shape& shape) { AddPiece(object, shape); }

// Keeps weak pointers only: a mesh lives as long as someone uses it and is made again when asked
// for later. The key is the address of the piece, so the piece must stay where it is, as those
// from Shapes::Get do.
std::shared_ptr<Mesh> MeshOf(const ShapePiece& piece) {
    static std::map<const ShapePiece*, std::weak_ptr<Mesh>> meshes;
    std::weak_ptr<Mesh>& kept = meshes[&piece];
    if (auto mesh = kept.lock()) return mesh;
    const auto make = [&](const MeshData& data) {
        const auto mesh = std::make_shared<Mesh>(Merge(piece, data));
        mesh->isScenery = true;
        return mesh;
    };
    const auto mesh = make(piece.mesh);
    // Links the meshes into a chain: each one gets the next coarser one and its difference, in the
    // order of piece.coarser.
    Mesh* finer = mesh.get();
    for (const CoarseMesh& coarse : piece.coarser) {
        const auto coarser = make(coarse.mesh);
        finer->coarser = coarser;
        finer->difference = coarse.difference;
        finer = coarser.get();
    }
    kept = mesh;
    return mesh;
}

// Bent shapes are made anew each time, so their addresses are no use as keys; this one isn't
// remembered and gets no coarser meshes.
std::shared_ptr<Mesh> BentMeshOf(const ShapePiece& piece) { return std::make_shared<Mesh>(Merge(piece, piece.mesh)); }

namespace {
// One material for each surface name, held until the program ends.
const std::shared_ptr<Material>& SharedMaterial(const std::string& surface) {
    static std::map<std::string, std::shared_ptr<Material>> shared;
    auto& material = shared[surface];
    if (!material) material = std::make_shared<Material>(surface);
    return material;
}
}

std::vector<std::shared_ptr<Material>> MaterialsOf(const ShapePiece& piece) {
    std::vector<std::shared_ptr<Material>> materials;
    for (const std::string& surface : Surfaces(piece).names) materials.push_back(SharedMaterial(surface));
    return materials;
}

void Cover(MeshData& mesh, const ShapeMaterial& material, std::size_t first) {
    const Finish finish(material);
    // Cut first, because resize gives the new value only to elements it adds. With 10 vertices and
    // first 6, entries 0 to 5 stay and 6 to 9 get the finish; lists shorter than first are filled
    // with zeros up to it. first must not exceed the number of positions.
    mesh.colours.resize(first);
    mesh.coordinates[2].resize(first);
    mesh.coordinates[3].resize(first);
    mesh.colours.resize(mesh.positions.size(), finish.colour);
    mesh.coordinates[2].resize(mesh.positions.size(), finish.glow);
    mesh.coordinates[3].resize(mesh.positions.size(), finish.surface);
}

std::shared_ptr<Material> MaterialOf(const ShapeMaterial& material) { return SharedMaterial(material.surface); }
