/*
 * Lends scene objects that have a renderer, and takes them back hidden to lend them again. Get
 * sets what differs from quad to quad; the caller then switches the object on or off, and must let
 * go of it after Release.
 */
#include "game/space/terrain/quads/drawing/QuadObjectPool.h"

#include "engine/graphics/Renderer.h"
#include "game/space/terrain/quads/TerrainRenderer.h"

QuadObjectPool::~QuadObjectPool() {
    for (const Ref<SceneObject>& object : free)
        if (object) object->Destroy();
}

SceneObject& QuadObjectPool::Get(const TerrainRenderer& terrain, const Double3& origin, std::shared_ptr<Mesh> mesh,
                                 std::vector<std::shared_ptr<Material>> materials, PropertyBlock values,
                                 QuadOrder order) {
    SceneObject& object = Take(*terrain.quadsHolder);
    // Set each time, as the layer may have changed since the object was last lent.
    object.layer = terrain.layer;
    object.transform.SetLocalPosition(origin);
    Renderer& renderer = *object.Get<Renderer>();
    renderer.mesh = std::move(mesh);
    renderer.materials = std::move(materials);
    renderer.SetBlock(std::move(values));
    renderer.sortingOrder = int(order);
    return object;
}

SceneObject& QuadObjectPool::Take(SceneObject& holder) {
    // References whose object is gone are dropped on the way to one that still exists.
    while (!free.empty()) {
        const Ref<SceneObject> last = free.back();
        free.pop_back();
        if (last) return *last;
    }
    SceneObject& made = holder.AddChild("Quad");
    // Set only here, as Get leaves it alone.
    made.Add<Renderer>([](Renderer& renderer) { renderer.castsShadows = false; });
    return made;
}

void QuadObjectPool::Release(SceneObject& object) {
    // With ten kept already, the next one is destroyed.
    if (free.size() == MaxFreeObjects) return object.Destroy();
    object.SetActive(false);
    object.Get<Renderer>()->mesh = nullptr;  // else they would keep what they showed
    object.Get<Renderer>()->SetBlock({});
    free.push_back(object);
}
