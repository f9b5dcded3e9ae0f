/*
 * Turns quantities into text, choosing unit and decimals by size. The methods that return Parts
 * keep number and unit apart, and their string versions join the two. Distances and speeds round
 * through FormatNumber, while forces and small percentages round to a step. Times are reduced to
 * whole seconds before they are split into units.
 */
#include "game/tools/core/numbers/Units.h"

#include <cmath>
#include <stdexcept>

#include "engine/math/NumberText.h"
#include "game/tools/core/numbers/MathUtility.h"

namespace {
std::string TwoDecimals(float value, bool all) { return DecimalText(value, 2, all); }
}

std::string Units::FormatNumber(double value, int decimals, bool fixedDecimals) {
    // Rounding happens before the number becomes text, so that ties follow the rule in
    // MathUtility.
    const double rounded = MathUtility::RoundToDigits(value, decimals);
    return fixedDecimals ? DecimalText(rounded, decimals, true) : GeneralText(rounded);
}

// The unit follows the size before rounding and without the sign: -12345 becomes -12.345 km and
// shows as "-12.3km". `form.decimal` serves directly as the number of places, 0 or 1.
Units::Parts Units::GetDistanceParts(double metres, DistanceForm form) {
    if (std::isinf(metres)) return {"Escape", ""};
    const double size = std::abs(metres);
    if (size < 1000) return {FormatNumber(metres, form.decimal, form.fixedDecimals), "m"};
    if (size < 10000) return {FormatNumber(metres, 0, form.fixedDecimals), "m"};
    return {FormatNumber(metres / 1000, form.decimal, form.fixedDecimals), "km"};
}
std::string Units::ToDistanceString(double metres, DistanceForm form) {
    return GetDistanceParts(metres, form).Joined();
}

Units::Parts Units::GetSpeedParts(double metresPerSecond, SpeedForm form) {
    // The signed speed is compared, so with `autoDecimals` negative speeds get two places as well.
    const int decimals = !form.decimal ? 0 : form.autoDecimals && metresPerSecond < 10 ? 2 : 1;
    return {FormatNumber(metresPerSecond, decimals, true), "m/s"};
}
std::string Units::ToSpeedString(double metresPerSecond, SpeedForm form) {
    return GetSpeedParts(metresPerSecond, form).Joined();
}

std::string Units::ToForceString(float kilonewtons) {
    // The larger unit starts at 999 already: 999 kN is 0.999 MN, which rounds to 1 in steps of
    // 0.05.
    const bool large = kilonewtons >= 999;
    const float rounded = MathUtility::RoundToStep(large ? kilonewtons / 1000 : kilonewtons, 0.05f);
    return TwoDecimals(rounded, false) + (large ? "MN" : "kN");
}
Units::Parts Units::GetMassParts(float tonnes, bool twoDecimals) { return {TwoDecimals(tonnes, twoDecimals), "t"}; }
std::string Units::ToMassString(float tonnes, bool twoDecimals) { return GetMassParts(tonnes, twoDecimals).Joined(); }
std::string Units::ToAreaString(float squareMetres, bool twoDecimals) {
    return TwoDecimals(squareMetres, twoDecimals) + "m^2";
}
std::string Units::ToVolumeString(float cubicMetres, bool twoDecimals) {
    return TwoDecimals(cubicMetres, twoDecimals) + "m^3";
}
std::string Units::ToPercentString(float percent, bool wholeNumber) {
    // Cut, not rounded, so 99.9 shows as "99%" and "100%" waits until it is reached.
    if (percent >= 10 || wholeNumber) return DecimalText(std::trunc(percent), 0) + "%";
    return DecimalText(MathUtility::RoundToStep(percent, 0.1f), 1, true) + "%";
}

std::string Units::ToSecondsString(float seconds) { return DecimalText(std::trunc(seconds), 0) + "s"; }

std::string Units::ToTimeString(double seconds, TimeForm form) {
    if (std::isnan(seconds)) throw std::invalid_argument("a time is wanted, not NaN");
    // Infinity ends here too, before the conversion to an integer, which couldn't hold it.
    if (std::abs(seconds) > 9.2e11) throw std::overflow_error("a time is too long to show");
    // Rounds to milliseconds, then drops the part below a second: 59.9996 counts as 60, but
    // 59.9994 as 59.
    const auto total = std::int64_t(std::round(seconds * 1000)) / 1000;

    std::string text;
    // `inAll` is the whole time in this unit, `remainder` what the larger units leave. With
    // `countTotals`, a unit shows once the whole time holds one of it: 3605 seconds give "1h 0m
    // 5s", otherwise "1h 5s".
    const auto add = [&](std::int64_t inAll, std::int64_t remainder, const char* unit, bool always = false) {
        if (always || (form.countTotals ? inAll : remainder) >= 1) text += std::to_string(remainder) + unit;
    };
    add(total / 86400, total / 86400, "d ");
    add(total / 3600, total / 3600 % 24, "h ");
    // Without seconds, the minutes must show even at 0, so 30 seconds read "0m".
    add(total / 60, total / 60 % 60, "m ", !form.withSeconds);
    if (form.withSeconds) add(total, total % 60, "s ");
    // Less than a second, or a negative time, adds no unit when seconds are shown.
    if (text.empty()) return "0s";
    // Each unit ends in a space; the last one goes.
    text.pop_back();
    return text;
}

// Between a day and a hundred hours the hours run past 24: 90061 seconds give "25h 1m 1s".
std::string Units::ToShortTimeString(double seconds) {
    constexpr double day = 86400, longest = 360000;
    if (seconds < day) return ToTimeString(seconds);
    const auto minutes = std::int64_t(seconds) / 60, hours = minutes / 60;
    if (seconds >= longest) return std::to_string(hours / 24) + "d " + std::to_string(hours % 24) + "h";
    return std::to_string(hours) + "h " + std::to_string(minutes % 60) + "m " +
           std::to_string(std::int64_t(seconds) % 60) + "s";
}

std::string Units::ToCountdownString(double seconds, TimeForm form) {
    // The sign goes into the prefix, since ToTimeString would turn a negative time into zero. The
    // moment itself reads "T - 0s".
    return (seconds < 0 ? "T + " : "T - ") + ToTimeString(std::abs(seconds), form);
}
