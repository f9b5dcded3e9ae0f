/*
 * Writes numbers with a chosen count of decimals and reads them back strictly. Decimals takes the
 * shortest fixed digits that name the value in its own type, then cuts and rounds that text, so a
 * float is rounded by its own digits and not by those of a double. GeneralText goes through
 * Decimals just for infinities and NaN.
 */
#include "engine/math/NumberText.h"

#include <charconv>
#include <cmath>
#include <cstdio>

namespace {
// Adds one to the last digit of "19.9", carrying over.
void RoundUp(std::string& digits) {
    for (std::size_t i = digits.size(); i-- > 0;) {
        if (digits[i] == '.') continue;
        if (digits[i] != '9') {
            ++digits[i];
            return;
        }
        digits[i] = '0';
    }
    // Reached when each digit was a 9: "9.9" has become "0.0" and now turns into "10.0".
    digits.insert(digits.begin(), '1');
}

template <class T> std::string Decimals(T value, int decimals, bool all) {
    if (!std::isfinite(value)) return std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity";
    // Room for any double in fixed notation: 309 digits at the top, some 326 characters near zero.
    std::string text(400, 0);
    char* first = text.data();
    text.resize(std::to_chars(first, first + 400, std::abs(value), std::chars_format::fixed).ptr - first);

    std::size_t point = text.find('.');
    if (point == std::string::npos) point = text.size(), text += '.';
    // 12.34567 with 4 decimals: the point is at 2, wanted is 7, the '7' there rounds "12.3456" up
    // to "12.3457".
    const std::size_t wanted = point + 1 + decimals;
    const bool up = text.size() > wanted && text[wanted] >= '5';
    text.resize(wanted, '0');
    if (up) RoundUp(text);

    // The point is still in the text, so this stops there at the latest and "20.0" cannot shrink
    // to "2".
    if (!all) text.erase(text.find_last_not_of('0') + 1);
    if (text.back() == '.') text.pop_back();
    const bool isZero = text.find_first_not_of("0.") == std::string::npos;
    return std::signbit(value) && !isZero ? "-" + text : text;
}
}

std::string DecimalText(double value, int decimals, bool all) { return Decimals(value, decimals, all); }
std::string DecimalText(float value, int decimals, bool all) { return Decimals(value, decimals, all); }

std::string GeneralText(double value) {
    if (!std::isfinite(value)) return Decimals(value, 0, false);
    char text[32];
    // Negative zero compares equal to 0 and is swapped for it, else the text would be "-0".
    std::snprintf(text, sizeof text, "%.15G", value == 0 ? 0 : value);
    return text;
}

template <class T> bool ReadNumberText(std::string_view text, T& value) {
    const auto first = text.find_first_not_of(" \t\r\n");
    if (first == std::string_view::npos) return false;
    text = text.substr(first, text.find_last_not_of(" \t\r\n") + 1 - first);
    // from_chars takes no plus sign. "+-5" keeps its plus and so fails.
    if (text.starts_with('+') && text.size() > 1 && text[1] != '-') text.remove_prefix(1);
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // Go by the result, not by value: "12x" stores 12 and still returns false.
    return error == std::errc() && end == text.data() + text.size();
}
// The template's body is in this file, so each further type needs a line here.
template bool ReadNumberText(std::string_view, int&);
template bool ReadNumberText(std::string_view, std::int64_t&);
template bool ReadNumberText(std::string_view, float&);
template bool ReadNumberText(std::string_view, double&);
