// What a widget says: a fixed text, or a function of Loc, which then follows the language.
//
//   Make::Text(panel, Loc::Settings);
//   Make::Text(panel, world.name);
#pragma once

#include <string>

class TextElement;
class TranslationText;

class Caption {
public:
    Caption(std::string text) : fixed(std::move(text)) {}
    Caption(const char* text) : fixed(text) {}
    Caption(const TranslationText& text);
    Caption(TranslationText (*text)()) : translated(text) {}

    std::string ToString() const;
    void ShowIn(TextElement& element) const;

private:
    std::string fixed;
    TranslationText (*translated)() = nullptr;
};
