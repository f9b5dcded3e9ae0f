#include "engine/graphics/drawing/TextureUnits.h"

#include <epoxy/gl.h>

#include "engine/graphics/Texture.h"

namespace {
GpuName MakeSampler(Texture::Filter filter, Texture::Edge edge, bool linear, bool mipmaps) {
    GpuName sampler = GpuName::Make(GpuName::Kind::Sampler);
    const bool smooth = filter == Texture::Filter::Smooth;
    static constexpr GLenum edges[] = {GL_REPEAT, GL_CLAMP_TO_EDGE, GL_MIRRORED_REPEAT};
    for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T, GL_TEXTURE_WRAP_R})
        glSamplerParameteri(sampler, side, edges[int(edge)]);
    glSamplerParameteri(sampler, GL_TEXTURE_MAG_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
    const GLenum small = smooth ? GL_LINEAR_MIPMAP_LINEAR : GL_NEAREST_MIPMAP_NEAREST;
    glSamplerParameteri(sampler, GL_TEXTURE_MIN_FILTER, mipmaps ? small : smooth ? GL_LINEAR : GL_NEAREST);
    if (!linear) glSamplerParameteri(sampler, GL_TEXTURE_SRGB_DECODE_EXT, GL_SKIP_DECODE_EXT);
    return sampler;
}

unsigned SamplerFor(Texture::Filter filter, Texture::Edge edge, bool linear, bool mipmaps) {
    static GpuName samplers[2][3][2][2];
    GpuName& sampler = samplers[int(filter)][int(edge)][linear][mipmaps];
    if (!sampler) sampler = MakeSampler(filter, edge, linear, mipmaps);
    return sampler;
}

const Texture& Plain(PropertyType type, int tone) {
    static std::map<std::pair<PropertyType, int>, std::unique_ptr<Texture>> made;
    std::unique_ptr<Texture>& texture = made[{type, tone}];
    if (!texture) {
        const TextureShape shape = TextureShape(int(type) - int(PropertyType::Texture));
        static constexpr std::uint8_t tones[][4] = {{0, 0, 0, 255}, {255, 255, 255, 255}, {128, 128, 255, 255}};
        std::vector<std::byte> pixels;
        for (int i = 0; i < (shape == TextureShape::Cube ? 24 : 4); ++i)
            pixels.push_back(std::byte(tones[tone][i % 4]));
        texture = std::make_unique<Texture>(TextureLayout{.shape = shape}, std::move(pixels));
    }
    return *texture;
}
}

TextureSlot TextureUnits::SlotOf(const Texture& texture, bool linear) {
    return {texture.gpuName(), SamplerFor(texture.filter, texture.edge, linear, texture.layout().mipmaps)};
}

TextureSlot TextureUnits::SlotOf(const ShaderProperty& property, const PropertyValue& value, bool linear) {
    const TexturePointer* texture = std::get_if<TexturePointer>(&value);
    if (texture && *texture &&
        PropertyType(int((*texture)->layout().shape) + int(PropertyType::Texture)) == property.type)
        return SlotOf(**texture, linear);
    const int* tone = std::get_if<int>(&property.fallback);
    return SlotOf(Plain(property.type, tone ? *tone : 1), linear);
}

void TextureUnits::Bind(std::span<const TextureSlot> slots, int first) {
    for (const auto& [texture, sampler] : slots) {
        glBindTextureUnit(first, texture);
        glBindSampler(first++, sampler);
    }
}

void TextureUnits::Bind(int unit, const Texture& texture) {
    const TextureSlot slot = SlotOf(texture);
    Bind({&slot, 1}, unit);
}
