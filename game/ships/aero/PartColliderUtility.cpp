/*
 * Gathers the colliders below a part and files a triangle mesh for each under wind, water or both.
 * The name of its object decides the use, the type of the collider decides where the mesh comes
 * from: convex and mesh colliders hand out the one they hold, a box gets one built. Unknown names
 * and missing meshes are logged and passed over, but an unsupported type throws and ends the whole
 * collection.
 */
#include "game/ships/aero/PartColliderUtility.h"

#include <map>

#include "engine/graphics/MeshData.h"
#include "engine/log/Log.h"
#include "engine/physics/Collider.h"
#include "game/ships/parts/Part.h"

namespace {
// Bits, so that one name can serve both: Wind | Water is 3, and each list tests its own bit.
enum Use { Nothing = 0, Wind = 1, Water = 2 };
const std::map<std::string_view, int> uses = {
    {"Collider", Wind | Water}, {"Drag", Wind}, {"Convex", Water}, {"Trigger", Nothing}};

std::shared_ptr<const MeshData> Complete(std::shared_ptr<const MeshData> mesh, const Collider& collider,
                                         const std::string& part) {
    if (mesh && !mesh->positions.empty()) return mesh;
    Log::Error("MeshCollider " + collider.object().name + " has no mesh assigned. Part: " + part);
    return nullptr;
}
}

PartColliderUtility::Meshes PartColliderUtility::GetColliderMeshes(Part& part, bool removeDragColliders) {
    Meshes meshes;
    for (Collider* collider : part.object().GetAllBelow<Collider>(true)) {
        const std::string& name = collider->object().name;
        const auto known = uses.find(name);
        if (known == uses.end()) {
            Log::Error("Part " + part.object().name + " has a collider named '" + name +
                       "'. Valid keywords are: Collider, Drag, Convex.");
            continue;
        }
        const int use = known->second;
        // Left before the mesh is asked for, so a trigger of an unsupported type doesn't throw.
        if (use == Nothing) continue;
        const ColliderMesh found{collider->object(), GetColliderMesh(collider)};
        if (!found.mesh) {
            Log::Error("Null " + name + " Mesh reference for collider:" + (use == Water ? " " : "") + name);
            continue;
        }
        if (use & Wind) meshes.drag.push_back(found);
        if (use & Water) meshes.water.push_back(found);
        // Comes after the mesh is taken, as the pointer in the list keeps the shape. Equality, not
        // the bit, is tested: a Collider with 3 stays.
        if (use == Wind && removeDragColliders) collider->DestroyNow();
    }
    return meshes;
}

std::shared_ptr<const MeshData> PartColliderUtility::GetColliderMesh(const Collider* collider) {
    if (!collider) throw std::runtime_error("Collider is null?!");
    const Part* owner = collider->object().GetAbove<Part>(true);
    const std::string part = owner ? owner->object().name : "";
    if (const auto* convex = dynamic_cast<const ConvexCollider*>(collider))
        return Complete(convex->hull.mesh(), *collider, part);
    if (const auto* any = dynamic_cast<const MeshCollider*>(collider)) {
        if (collider->object().name != "Drag")  // shells for the wind alone may be hollow
            Log::Warning("MeshCollider " + collider->object().name +
                         ". Non convex colliders are not supported for water/drag/reentry physics: " + part);
        return Complete(any->mesh, *collider, part);
    }
    if (const auto* box = dynamic_cast<const BoxCollider*>(collider)) return CreateBoxMesh(*box);
    throw std::runtime_error("Unsupported collider type " + collider->type().name + " Part: " + part);
}

std::shared_ptr<const MeshData> PartColliderUtility::CreateBoxMesh(const BoxCollider& box) {
    const Vector3 low = box.centre - box.size / 2, high = box.centre + box.size / 2;
    auto mesh = std::make_shared<MeshData>();
    // Corners 0 to 3 go round the lower side, 4 to 7 round the upper in the same order, so n + 4
    // lies above n.
    for (const float y : {low.y, high.y})
        for (const Vector3& corner : {Vector3(low.x, y, low.z), Vector3(high.x, y, low.z), Vector3(high.x, y, high.z),
                                      Vector3(low.x, y, high.z)})
            mesh->positions.push_back(corner);
    // Wound so that cross(b - a, c - a) points outwards for a box of positive size: 0, 1, 2 gives
    // -y on the lower side.
    mesh->subMeshes = {
        {0, 1, 2, 2, 3, 0, 1, 5, 6, 6, 2, 1, 5, 4, 7, 7, 6, 5, 4, 0, 3, 3, 7, 4, 3, 2, 6, 6, 7, 3, 4, 5, 1, 1, 0, 4}};
    return mesh;
}
