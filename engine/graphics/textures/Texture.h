// A picture that shaders can read: flat, a stack of slices, the six faces of a cube, or a volume.
// Made and filled anywhere; the graphics card gets it when it is first drawn.
#pragma once

#include <cstddef>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/graphics/GpuName.h"
#include "engine/graphics/textures/Image.h"

enum class PixelFormat : std::uint8_t {
    Colour8,  // what pictures are kept in: sRGB, read as linear light
    Rgba8,    // plain numbers from 0 to 1, as the ones below
    R8,
    Rg8,
    R16,
    Rg16,
    Rgba16,
    R16F,
    Rg16F,
    Rgba16F,
    R32F,
    Rg32F,
    Rgba32F,
    LightF,  // red, green and blue above 0 in 32 bits: half the size of Rgba16F
};

enum class TextureShape : std::uint8_t { Flat, Array, Cube, Volume };

struct TextureLayout {
    PixelFormat format = PixelFormat::Rgba8;
    int width = 1, height = 1;
    int depth = 1;  // slices of an array or volume
    TextureShape shape = TextureShape::Flat;
    bool mipmaps = false;  // smaller copies for the distance
    bool operator==(const TextureLayout&) const = default;
};

// One flat piece of a texture: a slice, or a face of a cube (+x, -x, +y, -y, +z, -z), in one of its sizes.
struct Slice {
    int index = 0, mip = 0;
    auto operator<=>(const Slice&) const = default;
};

class Texture {
public:
    explicit Texture(const TextureLayout& layout, std::vector<std::byte> pixels = {});  // slices, then Mipmaps
    explicit Texture(Image image, PixelFormat format = PixelFormat::Colour8);           // with mipmaps
    virtual ~Texture() = default;

    // A picture of the content folder, shared by all who ask: "effects/smoke.png".
    // A missing or broken one is logged once and stands out by its loud colour.
    static std::shared_ptr<Texture> Load(const std::string& name, PixelFormat format = PixelFormat::Colour8);

    // Puts new pixels into a part of a flat picture without mipmaps.
    void SetPart(int x, int y, int width, int height, std::span<const std::byte> pixels);

    const TextureLayout& layout() const { return shape; }
    int width() const { return shape.width; }
    int height() const { return shape.height; }

    enum class Filter : std::uint8_t { Smooth, Nearest };
    enum class Edge : std::uint8_t { Repeat, Clamp, Mirror };
    Filter filter = Filter::Smooth;
    Edge edge = Edge::Repeat;
    enum class Group : std::uint8_t { Pictures, Heightmaps, Exact };
    Group group = Group::Exact;  // how many of its largest sizes Quality may leave out
    int anisotropy = 1;          // up to 16: sharper at a slant, as far as Quality allows

    // For the drawing code
    unsigned gpuName() const;
    virtual std::uint32_t timesDrawn() const { return 0; }  // rises whenever its picture may have changed

protected:
    void Create() const;
    void Upload() const;
    TextureLayout shape;
    mutable GpuName texture;
    mutable std::vector<std::byte> waiting;  // pixels that the card has not got yet
};
