/*
 * Paints the ball's words into one transparent picture, 128 pixels wide with 64 for each word.
 * Paint calls Write with the index of a word as its row, so the order of the list is the order in
 * the texture.
 */
#include "game/screens/flight/readouts/NavballLetters.h"

#include <cmath>

#include "engine/graphics/textures/Texture.h"
#include "engine/text/Fonts.h"
#include "engine/text/TextBlock.h"
#include "game/tools/ui/Look.h"

namespace {
constexpr const char* words[] = {"N", "E", "S", "W", "30", "60", "45", "135", "225", "315"};
constexpr int rowWidth = 128, rowHeight = 64;
constexpr float letterSize = 58, capHeight = 0.72f;  // pixels; of the letter size

void Write(Image& picture, const char* word, int row) {
    TextBlock text;
    text.Set(MarkedText::Parse(word, letterSize), Fonts::Find(Look::titleFont));
    text.Break(0);
    // Centres the capitals in their row: they are 0.72 * 58 = 41.76 pixels high, which leaves
    // 11.12 below them. Row 2 thus starts at 139.12, rounded to 139.
    const float base = float(row) * rowHeight + (rowHeight - capHeight * letterSize) / 2;
    for (const Letter& letter : text.letters) {
        const FontFace::Picture drawn = letter.face->Draw(letter.glyph, letter.size, 0);
        const int left = int(std::lround(letter.place.x + (rowWidth - text.naturalWidth()) / 2)) + drawn.left;
        const int bottom = int(std::lround(base)) + drawn.bottom;
        // Coverage goes into all four channels, replacing what was there. Words are centred but
        // not clipped, so a new one has to fit its row.
        for (int y = 0; y < drawn.height; ++y)
            for (int x = 0; x < drawn.width; ++x)
                picture.At(left + x, bottom + y) = glm::u8vec4(drawn.cover[std::size_t(y) * drawn.width + x]);
    }
}
}

std::shared_ptr<Texture> NavballLetters::Paint() {
    Image picture(rowWidth, rowHeight * int(std::size(words)), {0, 0, 0, 0});
    for (int row = 0; row < int(std::size(words)); ++row) Write(picture, words[row], row);
    auto texture = std::make_shared<Texture>(std::move(picture), PixelFormat::Rgba8);
    texture->edge = Texture::Edge::Clamp;
    texture->group = Texture::Group::Exact;
    return texture;
}
