// Letters and icons in the exact size in which the screen shows them, so that all of them are sharp.
// They share one texture, which is filled as they are needed.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/math/Double3.h"

class FontFace;
class Texture;

class GlyphAtlas {
public:
    struct Picture {
        Vector2 from{0}, to{0};                           // coordinates in the texture
        int left = 0, bottom = 0, width = 0, height = 0;  // pixels from the origin; no width: nothing to see
    };
    // `quarter`: by how many quarters of a pixel the glyph stands to the right.
    static const Picture& Glyph(const FontFace& face, std::uint32_t glyph, float pixelSize, int quarter);
    static const Picture& Icon(const std::string& name, int pixels);  // a square

    static std::shared_ptr<const Texture> texture();
    static unsigned version();  // rises when the texture was full and all pictures have moved
};
