// Meshes for what surrounds planets, and how they are put there.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

struct AtmosphereRules;
class Material;
class Mesh;
class Planet;
class Renderer;
class SceneObject;

struct SkyMeshes {
    // Of radius 1, normals outward, with an even number of pieces along the edge of each of six sides: 32 do for a
    // layer of clouds. A sub-mesh for each TerrainUvRegion.
    static std::shared_ptr<Mesh> Ball(double blendDegrees, std::uint32_t pieces = 48);
    // The sky around an eye, for AroundEye.glsl: x and z lead round it, y rises through the rows of the air's tables.
    static std::shared_ptr<Mesh> Dome(const AtmosphereRules& air);
    static std::shared_ptr<Mesh> Square();                    // one unit wide, across z
    static std::shared_ptr<Mesh> Ring(const Planet& planet);  // metres around the planet's axis

    // On the layer of its parent
    static Renderer& AddDrawing(SceneObject& parent, const char* name, std::shared_ptr<Mesh> mesh,
                                std::vector<std::shared_ptr<Material>> materials, double size);
};
