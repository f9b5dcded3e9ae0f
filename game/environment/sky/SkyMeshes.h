// Meshes for what surrounds planets, and how they are put there.
#pragma once

#include <memory>
#include <vector>

class Material;
class Mesh;
class Planet;
class Renderer;
class SceneObject;

struct SkyMeshes {
    // Of radius 1, normals outward, fine enough for a layer of clouds. A sub-mesh for each TerrainUvRegion.
    static std::shared_ptr<Mesh> Ball(double blendDegrees);
    static std::shared_ptr<Mesh> Square();                    // one unit wide, across z
    static std::shared_ptr<Mesh> Ring(const Planet& planet);  // metres around the planet's axis

    // On the layer of its parent
    static Renderer& AddDrawing(SceneObject& parent, const char* name, std::shared_ptr<Mesh> mesh,
                                std::vector<std::shared_ptr<Material>> materials, double size);
};
