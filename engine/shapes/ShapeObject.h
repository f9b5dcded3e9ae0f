// Shapes in scenes: a renderer for each piece, a child for each one that moves, and colliders.
// Template files name a shape: "shape": "Capsule". Fields can point to its pieces: "leg/foot".
#pragma once

#include <memory>
#include <vector>

class Material;
class Mesh;
class SceneObject;
struct MeshData;
struct Shape;
struct ShapeMaterial;
struct ShapePiece;

// Children that are named like a piece become it; others are made.
void AddShape(SceneObject& object, const Shape& shape);

// Shared by all who ask. Colours and finish are kept with the triangles, so plain surfaces
// need one material between them, and paint touches only what takes paint.
std::shared_ptr<Mesh> MeshOf(const ShapePiece& piece);
std::shared_ptr<Mesh> BentMeshOf(const ShapePiece& piece);  // of Shapes::Bent: a new one
std::vector<std::shared_ptr<Material>> MaterialsOf(const ShapePiece& piece);

// For meshes that are made in the game and shall look like shapes: gives all corners from the first one on the look of
// a material. Whatever shares its surface can share a mesh.
void Cover(MeshData& mesh, const ShapeMaterial& material, std::size_t first = 0);
std::shared_ptr<Material> MaterialOf(const ShapeMaterial& material);
