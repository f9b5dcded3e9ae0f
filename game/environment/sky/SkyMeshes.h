// Meshes for what surrounds planets.
#pragma once

#include <memory>

class Mesh;
class Planet;

struct SkyMeshes {
    // Of radius 1, normals outward, fine enough for a layer of clouds. A sub-mesh for each TerrainUvRegion.
    static std::shared_ptr<Mesh> Ball(double blendDegrees);
    static std::shared_ptr<Mesh> Square();                    // one unit wide, across z
    static std::shared_ptr<Mesh> Ring(const Planet& planet);  // metres around the planet's axis
};
