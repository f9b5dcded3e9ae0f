#include "engine/text/Fonts.h"

#include <nlohmann/json.hpp>

#include "engine/files/Files.h"
#include "engine/text/Shaping.h"

const FontFace& Font::face() const {
    if (!read) {
        read = std::make_unique<FontFace>(Files::Content() / "fonts" / entry.file, entry.index);
        read->embolden = entry.embolden;
        read->evenFigures = entry.evenFigures;
    }
    return *read;
}

const FontFace& Font::FaceFor(char32_t letter) const {
    // The font itself is in this order too. Asking a font opens its file, so a rare letter may
    // load several.
    for (const Font* font : order)
        if (font->face().Has(letter)) return font->face();
    return face();
}

const Font& Fonts::Find(std::string_view name) {
    for (const auto& font : All())
        if (font->entry.name == name) return font->standIn ? *font->standIn : *font;
    return *All().front();
}

void Fonts::FitTo(std::string_view texts, std::string_view first) {
    Arrange(All(), first);
    for (const auto& font : All()) {
        font->standIn = nullptr;
        if (font->entry.substitute.empty()) continue;
        // Stops at the first letter lacking. Control characters such as line breaks don't count,
        // and fonts without a substitute aren't opened here.
        for (int byte = 0; byte < int(texts.size()) && !font->standIn;)
            if (const char32_t letter = NextLetter(texts, byte); letter >= ' ' && !font->face().Has(letter))
                font->standIn = &Find(font->entry.substitute);
    }
    ++fittings;
}

const Fonts::List& Fonts::All() {
    static const List fonts = Load();
    return fonts;
}

Fonts::List Fonts::Load() {
    const auto file = Files::Content() / "fonts/fonts.json";
    std::vector<FontEntry> entries;
    try {
        FieldForm<std::vector<FontEntry>>::Read(ParseJson(Files::ReadText(file)), entries, nullptr);
    } catch (const JsonError& error) { throw std::runtime_error(file.string() + ": " + error.what()); }
    // Find falls back on the first font, so the list must not be empty.
    if (entries.empty()) throw std::runtime_error(file.string() + ": at least one font is needed");

    List fonts;
    for (FontEntry& entry : entries) fonts.push_back(std::make_unique<Font>(std::move(entry)));
    // Passes the list along, since All() is still being initialised here and must not be entered
    // again.
    Arrange(fonts, "");
    return fonts;
}

void Fonts::Arrange(const List& fonts, std::string_view first) {
    for (const auto& font : fonts) {
        // Lower ranks come first, equal ones in list order. With fonts A, B, C, D, C's order is A,
        // C, D, B when its `after` is A and `first` is D.
        const auto rank = [&](const auto& other) {
            const std::string& name = other->entry.name;
            return name == font->entry.after ? 0 : other == font ? 1 : name == first ? 2 : 3;
        };
        font->order.clear();
        for (int wanted = 0; wanted < 4; ++wanted)
            for (const auto& other : fonts)
                if (rank(other) == wanted) font->order.push_back(other.get());
    }
}
