// Which textures the shaders read from.
#pragma once

#include <span>

#include "engine/graphics/Shader.h"

class Texture;

struct TextureSlot {
    unsigned texture = 0, sampler = 0;
    auto operator<=>(const TextureSlot&) const = default;
};

class TextureUnits {
public:
    static TextureSlot SlotOf(const Texture& texture, bool linear = true);  // else colours as they are stored
    // A plain white, black, grey or flat one where the value holds none.
    static TextureSlot SlotOf(const ShaderProperty& property, const PropertyValue& value, bool linear = true);
    static void Bind(std::span<const TextureSlot> slots, int first = 0);
    static void Bind(int unit, const Texture& texture);

    // Units from here on belong to the engine itself: shadows, surroundings.
    static constexpr int shadows = 16, plainShadows = 17, sky = 18, shade = 19, depth = 20;
};
