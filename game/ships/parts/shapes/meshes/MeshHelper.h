// Meshes that parts build for themselves, with the surfaces of all other parts (content/shapes/parts.kits).
#pragma once

#include "engine/graphics/MeshData.h"

class SceneObject;
struct ShapeMaterial;
struct Body;

class MeshHelper {
public:
    static constexpr float metre = 0.8f;  // in the units of parts

    static const ShapeMaterial& White();  // the first paint; patterns show on it
    static const ShapeMaterial& Dark();

    static void Reserve(MeshData& mesh, std::size_t corners);  // room for so many, in triangles of a grid
    static void Add(const Body& body, const ShapeMaterial& material, MeshData& mesh);
    // An outline in the x-z plane, extruded to both sides. Seen from above it runs clockwise.
    static MeshData BuildPrism(const std::vector<Vector3>& outline, float height);
    // Shows the mesh on the object, in place of the one before.
    static void ApplyMesh(SceneObject& object, MeshData mesh);
};
