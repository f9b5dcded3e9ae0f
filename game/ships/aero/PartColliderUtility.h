// Sorts the colliders of a part by the names of their objects: what the wind meets, what water carries.
//   Collider  both      Drag  the wind alone      Convex  water alone      Trigger  neither
#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Ref.h"

class BoxCollider;
class Collider;
class Part;
class SceneObject;
struct MeshData;

struct ColliderMesh {
    Ref<SceneObject> holder;               // its space is the mesh's
    std::shared_ptr<const MeshData> mesh;  // the same one for all copies of a part, except boxes
};

class PartColliderUtility {
public:
    struct Meshes {
        std::vector<ColliderMesh> drag, water;
    };
    // Colliders for the wind alone have no place among solid ones: in flight they go once their shape is taken.
    // Throws when a collider can't be used: "Unsupported collider type ...".
    static Meshes GetColliderMeshes(Part& part, bool removeDragColliders);
    static std::shared_ptr<const MeshData> GetColliderMesh(const Collider* collider);  // none without a shape
    static std::shared_ptr<const MeshData> CreateBoxMesh(const BoxCollider& box);
};
