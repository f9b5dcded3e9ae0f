#include "engine/text/Fonts.h"

#include <algorithm>

#include <nlohmann/json.hpp>

#include "engine/files/Files.h"
#include "engine/log/Log.h"

const FontFace& Font::face() const {
    if (!read) {
        read = std::make_unique<FontFace>(Files::Content() / "fonts" / entry.file, entry.index);
        read->embolden = entry.embolden;
        read->evenFigures = entry.evenFigures;
    }
    return *read;
}

const FontFace& Font::FaceFor(char32_t letter) const {
    for (const Font* font : order)
        if (font->face().Has(letter)) return font->face();
    return face();
}

const Font& Fonts::Find(std::string_view name) {
    static const auto fonts = Load();
    for (const auto& font : fonts)
        if (font->entry.name == name) return *font;
    return *fonts.front();
}

std::vector<std::unique_ptr<Font>> Fonts::Load() {
    const auto file = Files::Content() / "fonts/fonts.json";
    std::vector<FontEntry> entries;
    try {
        FieldForm<std::vector<FontEntry>>::Read(ParseJson(Files::ReadText(file)), entries, nullptr);
    } catch (const JsonError& error) { throw std::runtime_error(file.string() + ": " + error.what()); }
    if (entries.empty()) throw std::runtime_error(file.string() + ": at least one font is needed");

    std::vector<std::unique_ptr<Font>> fonts;
    for (FontEntry& entry : entries) fonts.push_back(std::make_unique<Font>(std::move(entry)));
    for (const auto& font : fonts) {
        for (const auto& first : fonts)
            if (first->entry.name == font->entry.after) font->order.push_back(first.get());
        font->order.push_back(font.get());
        for (const auto& other : fonts)
            if (std::find(font->order.begin(), font->order.end(), other.get()) == font->order.end())
                font->order.push_back(other.get());
    }
    return fonts;
}
