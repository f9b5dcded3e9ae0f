/*
 * Keeps a few released objects for reuse: Release switches them off and empties their renderers,
 * Get hands out the latest one first and makes a new one under the holder only when none is left.
 */
#include "game/terrain/quads/drawing/QuadObjectPool.h"

#include "engine/graphics/Renderer.h"

QuadObjectPool::~QuadObjectPool() {
    for (const Ref<SceneObject>& object : free)
        if (object) object->Destroy();
}

SceneObject& QuadObjectPool::Get(SceneObject& holder) {
    while (!free.empty()) {
        const Ref<SceneObject> last = free.back();
        free.pop_back();
        // An entry whose object is gone by now is dropped and the next one tried.
        if (last) return *last;
    }
    SceneObject& made = holder.AddChild("Quad");
    made.Add<Renderer>([](Renderer& renderer) { renderer.castsShadows = false; });
    return made;
}

void QuadObjectPool::Release(SceneObject& object) {
    if (free.size() == MaxFreeObjects) return object.Destroy();
    object.SetActive(false);
    object.Get<Renderer>()->mesh = nullptr;  // else they would keep what they showed
    object.Get<Renderer>()->SetBlock({});
    free.push_back(object);
}
