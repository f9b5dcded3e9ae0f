// The fonts of content/fonts, by name. Letters that a font lacks come from the others, in the order of the list.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/fields/Fields.h"
#include "engine/text/FontFace.h"

// What content/fonts/fonts.json says of a font.
struct FontEntry {
    std::string name;
    std::string file;
    int index = 0;             // which face of a file that holds several
    std::string bold;          // the name of its bold sister
    std::string after;         // a font that gives its letters first, as a Latin one does beside Chinese
    std::string substitute;    // takes its place in languages with letters that it lacks
    float embolden = 0;        // thickens the strokes by this part of the font size
    bool evenFigures = false;  // all figures take the same room
    FIELDS(FontEntry, name, file, index, bold, after, substitute, embolden, evenFigures)
};

class Font {
public:
    explicit Font(FontEntry entry) : entry(std::move(entry)) {}
    const FontEntry entry;

    const FontFace& face() const;                    // its own
    const FontFace& FaceFor(char32_t letter) const;  // its own where nobody has the letter

private:
    friend class Fonts;
    mutable std::unique_ptr<FontFace> read;  // when it is first needed
    std::vector<const Font*> order;          // whose letters it takes, best first
    const Font* standIn = nullptr;           // its substitute, while that is needed
};

class Fonts {
public:
    static const Font& Find(std::string_view name);  // the first of the list when there is none

    // Fits the fonts to the player's language. `texts` hold every letter it needs; the font `first` is asked before
    // the others where one lacks a letter: Chinese and Japanese draw many of their common letters differently.
    static void FitTo(std::string_view texts, std::string_view first);
    static inline int fittings = 0;  // so far: each may change what Find gives

private:
    using List = std::vector<std::unique_ptr<Font>>;
    static const List& All();
    static List Load();
    static void Arrange(const List& fonts, std::string_view first);
};
