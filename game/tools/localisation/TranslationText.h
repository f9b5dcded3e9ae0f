// What one key says in one language: the text, and other grammatical forms of it for use inside other texts
// ("Earth", "Earth's", "the Earth"). Cheap to copy; a kept copy stays as it is when the language changes.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

class FormattedText;

class TranslationText {
public:
    using Variants = std::map<int, std::string>;

    TranslationText() : TranslationText(Variants()) {}
    explicit TranslationText(Variants variants);
    static TranslationText FromString(std::string text);

    // Reading
    std::string ToString() const;
    operator std::string() const { return ToString(); }
    std::string GetVariant(int number) const;  // or the plain text, or the lowest form there is
    const Variants& variants() const { return *forms; }

    // Filling "%name%", and with another translation also its forms: "%name{1}%"
    FormattedText GetFormatted(int number) const;
    FormattedText Inject(std::string_view value, std::string_view name) const;
    FormattedText InjectTranslation(const TranslationText& other, std::string_view name) const;
    FormattedText InjectPlanet(const TranslationText& planet) const;

private:
    std::shared_ptr<const Variants> forms;
};

// A text while its placeholders are filled, one after the other.
class FormattedText {
public:
    explicit FormattedText(std::string text) : text(std::move(text)) {}

    FormattedText Inject(std::string_view value, std::string_view name) const;
    FormattedText InjectTranslation(const TranslationText& other, std::string_view name) const;
    FormattedText InjectPlanet(const TranslationText& planet) const { return InjectTranslation(planet, "planet"); }

    const std::string& ToString() const& { return text; }
    std::string ToString() && { return std::move(text); }
    operator std::string() const { return text; }

private:
    std::string text;
};
