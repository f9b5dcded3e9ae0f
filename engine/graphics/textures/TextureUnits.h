// Which textures, buffers and images the shaders work with.
#pragma once

#include <span>

#include "engine/graphics/shaders/Shader.h"

class Texture;

struct BoundThing {
    PropertyType type = PropertyType::Texture;
    int place = 0;                   // among its kind
    unsigned name = 0, details = 0;  // sampler of a texture, format of an image
    auto operator<=>(const BoundThing&) const = default;
    void Bind() const;
};

class TextureUnits {
public:
    // Colours come as linear light, or as they are stored.
    static BoundThing ThingFor(const Texture& texture, int unit, bool linear = true);
    // A plain black, white or flat one where the value holds none.
    static BoundThing ThingFor(const ShaderProperty& property, const PropertyValue& value, bool linear = true);

    // Units from here on belong to the engine itself.
    static constexpr int shadows = 16, plainShadows = 17, sky = 18, shade = 19, depth = 20;
};
