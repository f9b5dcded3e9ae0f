// The light that comes from everywhere: sky, ground and surroundings. Of the whole program.
#pragma once

#include <array>
#include <memory>

#include "engine/graphics/Colour.h"
#include "engine/math/Double3.h"

class Material;
class Texture;

// Soft light from all sides. On a surface that faces (x, y, z) falls the sum of
// values[0..8] × 1, y, z, x, xy, yz, 3z² − 1, xz, x² − y².
struct AmbientProbe {
    std::array<Vector3, 9> values{};

    static AmbientProbe Uniform(const Colour& colour, double strength = 1);
    Vector3 LightOn(const Vector3& normal) const;
};

class Lighting {
public:
    static std::shared_ptr<Material> sky;  // drawn behind everything by cameras that clear to the sky
    static AmbientProbe ambient;
    static double ambientStrength;
    static std::shared_ptr<const Texture> reflection;  // cube with mipmaps; none: surfaces mirror the ambient light
    static double reflectionStrength;

    // Makes the reflection from the sky as it looks now. Without a sky, nothing changes.
    // A reflection that somebody keeps stays as it is.
    static void MirrorSky();
    static void Reset();
};
