// One font file: which letters it has, their outlines as pictures, and what HarfBuzz shapes text with.
// Lengths are fractions of the font size.
#pragma once

#include <cstdint>
#include <filesystem>
#include <vector>

struct FT_FaceRec_;
struct hb_font_t;

class FontFace {
public:
    // `index`: which face of a file that holds several
    explicit FontFace(const std::filesystem::path& file, int index = 0);  // throws with the file's name
    ~FontFace();
    FontFace(const FontFace&) = delete;

    float embolden = 0;        // thickens all strokes
    bool evenFigures = false;  // all figures take the same room
    const int number;          // unlike that of any other face

    bool Has(char32_t letter) const;
    float ascent() const { return above; }
    float descent() const { return below; }
    hb_font_t* shaper() const { return shaping; }
    static constexpr int shaperUnits = 1024;  // so many of the shaper's units are the font size

    // How much of each pixel a glyph covers, from the lowest row up. The offsets lead from the glyph's origin
    // to the lower left corner. `shift`: the part of a pixel by which the glyph stands to the right.
    struct Picture {
        int width = 0, height = 0, left = 0, bottom = 0;
        std::vector<std::uint8_t> cover;
    };
    Picture Draw(std::uint32_t glyph, float pixelSize, float shift) const;

private:
    FT_FaceRec_* face = nullptr;
    hb_font_t* shaping = nullptr;
    float above = 0, below = 0;
};
