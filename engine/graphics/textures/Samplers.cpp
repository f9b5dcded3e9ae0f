/*
 * Finds the sampler object for a texture from its own settings and those of Quality. Equal
 * settings share one object, which is made at the first request and kept. As the quality is part
 * of the key, changing it leads to other samplers, and no existing one has to be altered.
 */
#include "engine/graphics/textures/Samplers.h"

#include <epoxy/gl.h>

#include <map>
#include <tuple>

#include "engine/graphics/GpuName.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/textures/Texture.h"

namespace {
GpuName Make(Texture::Filter filter, Texture::Edge edge, bool mipmaps, bool linear, int anisotropy, bool blendsSizes,
             int skipped) {
    GpuName sampler = GpuName::Make(GpuName::Kind::Sampler);
    const bool smooth = filter == Texture::Filter::Smooth;
    // In the order of Texture::Edge.
    static constexpr int edges[] = {GL_REPEAT, GL_CLAMP_TO_EDGE, GL_MIRRORED_REPEAT};
    for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T, GL_TEXTURE_WRAP_R})
        glSamplerParameteri(sampler, side, edges[int(edge)]);
    const int plain = smooth ? GL_LINEAR : GL_NEAREST;
    glSamplerParameteri(sampler, GL_TEXTURE_MAG_FILTER, plain);
    int small = GL_NEAREST_MIPMAP_NEAREST;
    if (smooth) small = blendsSizes ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR_MIPMAP_NEAREST;
    // A filter that asks for mipmaps makes a texture without them incomplete, and it would read as
    // black.
    glSamplerParameteri(sampler, GL_TEXTURE_MIN_FILTER, mipmaps ? small : plain);
    if (mipmaps && smooth) glSamplerParameterf(sampler, GL_TEXTURE_MAX_ANISOTROPY, float(anisotropy));
    // Sizes below this number are never read: with 2, a texture of 1024 pixels is drawn from its
    // size of 256 at best.
    glSamplerParameterf(sampler, GL_TEXTURE_MIN_LOD, float(skipped));
    // Matters for sRGB formats only: their bytes then arrive as stored.
    if (!linear) glSamplerParameteri(sampler, GL_TEXTURE_SRGB_DECODE_EXT, GL_SKIP_DECODE_EXT);
    return sampler;
}

int SkippedSizes(const Texture& texture) {
    // Without mipmaps there is no smaller size to go to, and Exact textures keep their full
    // detail.
    if (!texture.layout().mipmaps || texture.group == Texture::Group::Exact) return 0;
    return texture.group == Texture::Group::Pictures ? Quality::skippedMips : Quality::skippedHeightmapMips;
}
}

unsigned Samplers::For(const Texture& texture, bool linear) {
    using Key = std::tuple<Texture::Filter, Texture::Edge, bool, bool, int, bool, int>;
    static std::map<Key, GpuName> made;
    // Without a card, one such look-up takes as long as a hundred others. Those who would have it cover half the
    // picture, as the ground does: there they also do without a blend of two sizes, which nobody sees.
    const int anisotropy = Quality::hasCard ? std::min(Quality::anisotropy, texture.anisotropy) : 1;
    const bool blendsSizes = Quality::hasCard || texture.anisotropy == 1;
    // The order must be that of the parameters of Make, because std::apply hands them over one by
    // one.
    const Key key{texture.filter, texture.edge, texture.layout().mipmaps, linear,
                  anisotropy,     blendsSizes,  SkippedSizes(texture)};
    // A new key gets an empty name here, which the next line fills.
    GpuName& sampler = made[key];
    if (!sampler) sampler = std::apply(Make, key);
    return sampler;
}
