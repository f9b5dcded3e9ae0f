/*
 * Keeps pixels in main memory until a texture is first needed on the graphics card, then makes the
 * OpenGL texture and fills it. The constructors only store the layout and the waiting pixels.
 * gpuName() is the gate: it runs Create() while there is no name and Upload() while pixels wait,
 * which is why both are const and work on mutable fields. Load() shares pictures by name and
 * format.
 */
#include "engine/graphics/textures/Texture.h"

#include <cstring>
#include <map>

#include "engine/files/Files.h"
#include "engine/graphics/textures/Formats.h"
#include "engine/graphics/textures/Mipmaps.h"
#include "engine/log/Log.h"

namespace {
std::vector<std::byte> Bytes(const Image& image) {
    std::vector<std::byte> bytes(image.pixels.size() * 4);
    std::memcpy(bytes.data(), image.pixels.data(), bytes.size());
    return bytes;
}
}

Texture::Texture(const TextureLayout& layout, std::vector<std::byte> pixels)
    : shape(layout), waiting(std::move(pixels)) {}

Texture::Texture(Image image, PixelFormat format)
    : shape{.format = format, .width = image.width, .height = image.height, .mipmaps = true}, waiting(Bytes(image)) {
    group = Group::Pictures;
}

std::shared_ptr<Texture> Texture::Load(const std::string& name, PixelFormat format) {
    // Weak pointers let a picture go with its last user; the next request then reads the file
    // again. One file asked for in two formats gives two textures.
    static std::map<std::pair<std::string, PixelFormat>, std::weak_ptr<Texture>> loaded;
    std::weak_ptr<Texture>& slot = loaded[{name, format}];
    std::shared_ptr<Texture> texture = slot.lock();
    if (texture) return texture;
    Image image;
    try {
        image = Image::Read(Files::Content() / name);
    } catch (const std::exception& error) {
        Log::Error("Texture \"" + name + "\": " + error.what());
        image = Image(1, 1, {255, 0, 255, 255});
    }
    slot = texture = std::make_shared<Texture>(std::move(image), format);
    return texture;
}

void Texture::Create() const {
    const GLenum target = OnCard(shape.shape);
    const FormatOnCard& format = OnCard(shape.format);
    unsigned name;
    glCreateTextures(target, 1, &name);
    texture = GpuName(GpuName::Kind::Texture, name);
    if (shape.shape == TextureShape::Flat || shape.shape == TextureShape::Cube)
        glTextureStorage2D(name, MipCount(shape), format.internal, shape.width, shape.height);
    else glTextureStorage3D(name, MipCount(shape), format.internal, shape.width, shape.height, shape.depth);
}

// Uses `texture` directly: gpuName() would call back into here, since the pixels still wait until
// the last line.
void Texture::Upload() const {
    const FormatOnCard& format = OnCard(shape.format);
    const int slices = shape.shape == TextureShape::Cube ? 6 : shape.depth;
    // Rows lie without gaps. With OpenGL's default alignment of 4, a row of 3 one-byte pixels
    // would be taken for 4 bytes.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    int mip = 0;
    for (std::size_t at = 0; at < waiting.size(); at += Mipmaps::BytesOf(shape, mip++)) {
        // A width of 5 gives 5, 2, 1 and then 1 again, as 5 >> 3 is 0.
        const int width = std::max(shape.width >> mip, 1), height = std::max(shape.height >> mip, 1);
        const std::byte* const pixels = waiting.data() + at;
        if (shape.shape == TextureShape::Flat)
            glTextureSubImage2D(texture, mip, 0, 0, width, height, format.channels, format.type, pixels);
        else glTextureSubImage3D(texture, mip, 0, 0, 0, width, height, slices, format.channels, format.type, pixels);
    }
    // The pixels ran out before the last size, so the card makes the smaller ones from the
    // largest.
    if (mip < MipCount(shape)) glGenerateTextureMipmap(texture);
    waiting = {};
}

void Texture::SetPart(int x, int y, int width, int height, std::span<const std::byte> pixels) {
    const FormatOnCard& format = OnCard(shape.format);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    // gpuName() sends waiting pixels first; sent later, they would overwrite this part.
    glTextureSubImage2D(gpuName(), 0, x, y, width, height, format.channels, format.type, pixels.data());
}

unsigned Texture::gpuName() const {
    if (!texture) Create();
    if (!waiting.empty()) Upload();
    return texture;
}
