/*
 * Works out what belongs at each binding place of a shader and binds it. ThingFor() turns a
 * texture or a property's value into a BoundThing, a small comparable record of OpenGL names, and
 * Bind() later hands that record to OpenGL. Asking for the record already calls gpuName(), so this
 * is where a new texture is created and filled.
 */
#include "engine/graphics/textures/TextureUnits.h"

#include <epoxy/gl.h>

#include "engine/graphics/shaders/GpuBuffer.h"
#include "engine/graphics/textures/Formats.h"
#include "engine/graphics/textures/Samplers.h"
#include "engine/graphics/textures/Texture.h"

namespace {
// Needs the texture kinds of PropertyType to follow one another in the order of TextureShape.
// Plain() reckons the other way round.
constexpr PropertyType TypeOf(TextureShape shape) { return PropertyType(int(PropertyType::Texture) + int(shape)); }

// Each pair of type and tone is made once, one pixel in size, and kept. `tone` is an index into
// `tones`, so 0 to 2.
const Texture& Plain(PropertyType type, int tone) {
    static std::map<std::pair<PropertyType, int>, std::unique_ptr<Texture>> made;
    std::unique_ptr<Texture>& texture = made[{type, tone}];
    if (!texture) {
        const TextureShape shape = TextureShape(int(type) - int(PropertyType::Texture));
        static constexpr std::uint8_t tones[][4] = {{0, 0, 0, 255}, {255, 255, 255, 255}, {128, 128, 255, 255}};
        std::vector<std::byte> pixels;
        // Four bytes for one pixel, or 24 for the six faces of a cube.
        for (int i = 0; i < (shape == TextureShape::Cube ? 24 : 4); ++i)
            pixels.push_back(std::byte(tones[tone][i % 4]));
        texture = std::make_unique<Texture>(TextureLayout{.shape = shape}, std::move(pixels));
    }
    return *texture;
}
}

void BoundThing::Bind() const {
    if (type == PropertyType::Buffer) glBindBufferBase(GL_SHADER_STORAGE_BUFFER, unsigned(place), name);
    else if (type == PropertyType::Image) {
        // Without a texture the place keeps whatever was bound before. GL_TRUE binds all layers,
        // not just one slice.
        if (name) glBindImageTexture(unsigned(place), name, 0, GL_TRUE, 0, GL_READ_WRITE, details);
    } else {
        glBindTextureUnit(unsigned(place), name);
        glBindSampler(unsigned(place), details);
    }
}

BoundThing TextureUnits::ThingFor(const Texture& texture, int unit, bool linear) {
    return {TypeOf(texture.layout().shape), unit, texture.gpuName(), Samplers::For(texture, linear)};
}

BoundThing TextureUnits::ThingFor(const ShaderProperty& property, const PropertyValue& value, bool linear) {
    const TexturePointer* pointer = std::get_if<TexturePointer>(&value);
    const Texture* texture = pointer ? pointer->get() : nullptr;
    if (property.type == PropertyType::Buffer) {
        const BufferPointer* buffer = std::get_if<BufferPointer>(&value);
        return {property.type, property.place, buffer && *buffer ? (*buffer)->gpuName() : 0};
    }
    if (property.type == PropertyType::Image)
        return {property.type, property.place, texture ? texture->gpuName() : 0,
                texture ? OnCard(texture->layout().format).internal : 0};
    // A texture of another shape, such as a cube for a flat property, is replaced by a plain one.
    if (texture && TypeOf(texture->layout().shape) == property.type) return ThingFor(*texture, property.place, linear);
    // A fallback that holds no int counts as 1, white.
    const int* tone = std::get_if<int>(&property.fallback);
    return ThingFor(Plain(property.type, tone ? *tone : 1), property.place, linear);
}
