/*
 * Opens the same font file twice, with FreeType for outlines and HarfBuzz for shaping, and turns
 * single glyphs into coverage pictures. Draw is const but sets the size and glyph slot of the
 * shared FreeType face, so each call sets up all it needs and copies the pixels out.
 */
#include "engine/text/FontFace.h"

#include <cmath>
#include <stdexcept>

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb-ot.h>

namespace {
FT_Library Library() {
    // Made at the first call; if that throws, the next call tries again.
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made)) throw std::runtime_error("FreeType does not start");
        return made;
    }();
    return library;
}
int lastNumber = 0;
}

FontFace::FontFace(const std::filesystem::path& file, int index) : number(++lastNumber) {
    if (FT_New_Face(Library(), file.c_str(), index, &face))
        throw std::runtime_error(file.string() + " is no font that can be read");
    const float em = face->units_per_EM;
    above = face->ascender / em;
    // Font files count the descender as negative below the baseline: -200 of 1000 units gives 0.2.
    below = -face->descender / em;

    hb_blob_t* blob = hb_blob_create_from_file(file.c_str());
    hb_face_t* tables = hb_face_create(blob, index);
    shaping = hb_font_create(tables);
    hb_font_set_scale(shaping, shaperUnits, shaperUnits);
    // The font holds its own references to tables and blob, so only ours end here.
    hb_face_destroy(tables);
    hb_blob_destroy(blob);
}

FontFace::~FontFace() {
    hb_font_destroy(shaping);
    FT_Done_Face(face);
}

bool FontFace::Has(char32_t letter) const { return FT_Get_Char_Index(face, letter) != 0; }

FontFace::Picture FontFace::Draw(std::uint32_t glyph, float pixelSize, float shift) const {
    // In 64ths of a pixel: 20.5 becomes 1312. At 72 dpi a point is a pixel.
    FT_Set_Char_Size(face, 0, FT_F26Dot6(std::lround(pixelSize * 64)), 72, 72);
    if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return {};
    FT_Outline& outline = face->glyph->outline;
    if (embolden > 0) {
        const FT_Pos strength = std::lround(embolden * pixelSize * 64);
        FT_Outline_Embolden(&outline, strength);
        // Emboldening grows the outline to the right and up; half of that back keeps the glyph
        // centred.
        FT_Outline_Translate(&outline, -strength / 2, -strength / 2);
    }
    FT_Outline_Translate(&outline, std::lround(shift * 64), 0);
    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL)) return {};

    const FT_Bitmap& bitmap = face->glyph->bitmap;
    // From the top edge down to the lower one: top 14 with 18 rows gives bottom -4.
    Picture picture{
        int(bitmap.width), int(bitmap.rows), face->glyph->bitmap_left, face->glyph->bitmap_top - int(bitmap.rows), {}};
    for (int y = picture.height - 1; y >= 0; --y) {
        const std::uint8_t* row = bitmap.buffer + y * bitmap.pitch;
        picture.cover.insert(picture.cover.end(), row, row + picture.width);
    }
    return picture;
}
