/*
 * Writes vectors as numbers with commas between them and reads them back. Writing sends each part
 * through Number, which puts 0 for what isn't finite, and joins the parts by WithCommas. Reading
 * checks for a blank text first and then calls CommaTexts::Next once for each part.
 */
#include "engine/fields/TextForms.h"

#include <cmath>

#include "engine/fields/Json.h"
#include "engine/math/NumberText.h"

std::string WithCommas(std::initializer_list<std::string> texts) {
    std::string joined;
    for (const std::string& text : texts) {
        // Goes by position and not by whether joined is empty: an empty first text must keep its
        // comma, so "" and "a" give ",a".
        if (&text != texts.begin()) joined += ',';
        joined += text;
    }
    return joined;
}

namespace {
// What is no number would make the whole file unreadable.
template <class T> std::string Number(T value, int decimals) {
    return DecimalText(std::isfinite(value) ? value : 0, decimals);
}
}

template <class T> T CommaTexts::Next() {
    if (ended) throw JsonError("\"" + std::string(all) + "\" has too few values");
    const std::size_t comma = rest.find(',');
    const std::string_view text = rest.substr(0, comma);
    // An empty rest doesn't mean the end: "a," holds "a" and then an empty text, and only a third
    // call throws. From "12.5,40" the first call takes "12.5" and leaves "40"; the second finds no
    // comma and ends it.
    ended = comma == std::string_view::npos;
    if (!ended) rest.remove_prefix(comma + 1);
    T value{};
    if constexpr (std::is_same_v<T, std::string>) value = text;
    else if (!ReadNumberText(text, value) || !std::isfinite(value))
        throw JsonError("\"" + std::string(text) + "\" in \"" + std::string(all) + "\" is no " +
                        (std::is_integral_v<T> ? "whole number" : "number"));
    return value;
}
// The template's body is in this file, so other files can use just the types listed here.
template int CommaTexts::Next();
template float CommaTexts::Next();
template double CommaTexts::Next();
template std::string CommaTexts::Next();

std::string TextForm<Vector2>::Write(const Vector2& v) { return WithCommas({Number(v.x, 4), Number(v.y, 4)}); }
Vector2 TextForm<Vector2>::Read(std::string_view text) {
    CommaTexts texts(text);
    // Without this, a blank text would count as one value that is no number, and throw.
    if (texts.IsBlank()) return Vector2(0);
    return {texts.Next<float>(), texts.Next<float>()};
}

std::string TextForm<Vector3>::Write(const Vector3& v) {
    return WithCommas({Number(v.x, 4), Number(v.y, 4), Number(v.z, 4)});
}
Vector3 TextForm<Vector3>::Read(std::string_view text) {
    CommaTexts texts(text);
    if (texts.IsBlank()) return Vector3(0);
    return {texts.Next<float>(), texts.Next<float>(), texts.Next<float>()};
}

std::string TextForm<Double3>::Write(const Double3& v) {
    return WithCommas({Number(v.x, 6), Number(v.y, 6), Number(v.z, 6)});
}
Double3 TextForm<Double3>::Read(std::string_view text) {
    CommaTexts texts(text);
    if (texts.IsBlank()) return Double3::zero;
    return {texts.Next<double>(), texts.Next<double>(), texts.Next<double>()};
}
