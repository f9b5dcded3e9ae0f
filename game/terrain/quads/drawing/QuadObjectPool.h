// Lends the objects that quads are drawn with: quads come and go all the time.
#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

class QuadObjectPool {
public:
    static constexpr std::size_t MaxFreeObjects = 10;  // more of them aren't kept

    ~QuadObjectPool();
    SceneObject& Get(SceneObject& holder);  // has a renderer, which may still show what it showed last
    void Release(SceneObject& object);
    std::size_t FreeCount() const { return free.size(); }

private:
    std::vector<Ref<SceneObject>> free;  // not active
};
