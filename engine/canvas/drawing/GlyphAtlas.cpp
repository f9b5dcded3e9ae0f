/*
 * Keeps the pictures of glyphs and icons in one square texture and draws each when it is first
 * asked for. Glyph and Icon pack their arguments into a 64-bit key and look it up; on a miss, Add
 * finds room on the shelves, uploads the picture and stores its place. When no room is left, Empty
 * starts a new texture and forgets all pictures, so places and references handed out before are
 * void, which callers notice by version().
 */
#include "engine/canvas/drawing/GlyphAtlas.h"

#include <cmath>
#include <cstring>
#include <optional>
#include <unordered_map>

#include "engine/canvas/drawing/IconDrawing.h"
#include "engine/graphics/textures/Texture.h"
#include "engine/text/FontFace.h"

namespace {
constexpr int side = 2048;  // pixels

// Pictures stand side by side on shelves, each about as high as the pictures on it.
class Shelves {
public:
    // The lower left corner of free room, or none.
    std::optional<glm::ivec2> Put(int width, int height) {
        // Rounded up to a multiple of 4, so that nearly equal heights share a shelf: 17 to 20 all
        // give 20.
        const int shelfHeight = (height + 3) / 4 * 4;
        for (Shelf& shelf : shelves)
            if (shelf.height == shelfHeight && shelf.used + width <= side) {
                shelf.used += width;
                return glm::ivec2(shelf.used - width, shelf.bottom);
            }
        if (top + shelfHeight > side || width > side) return {};
        shelves.push_back({top, shelfHeight, width});
        top += shelfHeight;
        return glm::ivec2(0, shelves.back().bottom);
    }

private:
    struct Shelf {
        int bottom, height, used;
    };
    std::vector<Shelf> shelves;
    int top = 0;
};

struct Atlas {
    std::shared_ptr<Texture> texture;
    Shelves shelves;
    std::unordered_map<std::uint64_t, GlyphAtlas::Picture> pictures;
    std::unordered_map<std::string, std::uint64_t> iconNumbers;
    unsigned version = 0;

    void Empty() {
        // A new texture, not a cleared one: whoever still holds the old pointer keeps the old
        // pixels.
        texture = std::make_shared<Texture>(TextureLayout{PixelFormat::R8, side, side},
                                            std::vector<std::byte>(std::size_t(side) * side));
        texture->edge = Texture::Edge::Clamp;
        shelves = {};
        pictures.clear();
        ++version;
    }

    const GlyphAtlas::Picture& Add(std::uint64_t key, const FontFace::Picture& drawn) {
        if (!texture) Empty();
        // Stores an empty picture, so that the next lookup finds it and nothing is drawn again.
        if (!drawn.width || !drawn.height) return pictures[key];
        const int width = drawn.width + 2, height = drawn.height + 2;  // an empty pixel all around
        auto corner = shelves.Put(width, height);
        if (!corner) {
            Empty();
            corner = shelves.Put(width, height);
            if (!corner) return pictures[key];
        }
        std::vector<std::byte> framed(std::size_t(width) * height);
        for (int y = 0; y < drawn.height; ++y)
            std::memcpy(&framed[std::size_t(y + 1) * width + 1], &drawn.cover[std::size_t(y) * drawn.width],
                        drawn.width);
        texture->SetPart(corner->x, corner->y, width, height, framed);
        // The place includes the empty frame, so left and bottom move by one: a 10 by 12 glyph is
        // kept as 12 by 14.
        return pictures[key] = {Vector2(*corner) / float(side),
                                Vector2(corner->x + width, corner->y + height) / float(side),
                                drawn.left - 1,
                                drawn.bottom - 1,
                                width,
                                height};
    }
};

Atlas& TheAtlas() {
    static Atlas atlas;
    return atlas;
}
}

const GlyphAtlas::Picture& GlyphAtlas::Glyph(const FontFace& face, std::uint32_t glyph, float pixelSize, int quarter) {
    Atlas& atlas = TheAtlas();
    // From the top: 16 bits for the face, 26 for the size in 64ths of a pixel (12.5 gives 800), 2
    // for the quarter, 20 for the glyph. A quarter outside 0 to 3 would run into the size.
    const std::uint64_t key = std::uint64_t(face.number) << 48 | std::uint64_t(std::lround(pixelSize * 64)) << 22 |
                              std::uint64_t(quarter) << 20 | glyph;
    const auto known = atlas.pictures.find(key);
    return known != atlas.pictures.end() ? known->second : atlas.Add(key, face.Draw(glyph, pixelSize, quarter / 4.0f));
}

const GlyphAtlas::Picture& GlyphAtlas::Icon(const std::string& name, int pixels) {
    Atlas& atlas = TheAtlas();
    // A known name keeps its number; a new one gets the count so far, beginning with 0.
    const std::uint64_t number = atlas.iconNumbers.emplace(name, atlas.iconNumbers.size()).first->second;
    // 0xffff stands where glyphs have their face, so no face may have that number.
    const std::uint64_t key = std::uint64_t(0xffff) << 48 | std::uint64_t(pixels) << 20 | number;
    const auto known = atlas.pictures.find(key);
    return known != atlas.pictures.end() ? known->second : atlas.Add(key, DrawIcon(name, pixels));
}

std::shared_ptr<const Texture> GlyphAtlas::texture() {
    if (!TheAtlas().texture) TheAtlas().Empty();
    return TheAtlas().texture;
}
unsigned GlyphAtlas::version() { return TheAtlas().version; }
