// Lends the objects that quads are drawn with: quads come and go all the time.
#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

class Material;
class Mesh;
class PropertyBlock;
class TerrainRenderer;

// What one sees through is drawn in this order, and before all others: flames, smoke, glass.
enum class QuadOrder { Water = -2, Clouds = -1, Ground = 0 };

class QuadObjectPool {
public:
    static constexpr std::size_t MaxFreeObjects = 10;  // more of them aren't kept

    ~QuadObjectPool();
    // Draws a mesh that counts from there: metres from the planet's middle.
    SceneObject& Get(const TerrainRenderer& terrain, const Double3& origin, std::shared_ptr<Mesh> mesh,
                     std::vector<std::shared_ptr<Material>> materials, PropertyBlock values, QuadOrder order);
    void Release(SceneObject& object);

private:
    SceneObject& Take(SceneObject& holder);
    std::vector<Ref<SceneObject>> free;  // not active
};
