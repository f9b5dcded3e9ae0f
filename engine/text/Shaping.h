// Turns plain text into glyphs: fonts by letter, ligatures, kerning, Devanagari conjuncts.
#pragma once

#include "engine/text/TextBlock.h"

// Adds the letters of one stretch of a text to the list. Their places are still open.
void ShapeStretch(const MarkedText& text, int stretch, const Font& font, std::vector<Letter>& letters);

// The letter that begins at the byte, and moves on to the next one. Broken bytes give U+FFFD.
char32_t NextLetter(std::string_view text, int& byte);
