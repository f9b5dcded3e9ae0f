// Quantities as the player reads them. One set of thresholds, decimals and symbols for every screen.
#pragma once

#include <string>

class Units {
public:
    struct Parts {
        std::string number, unit;
        std::string Joined() const { return number + unit; }
    };

    // Exact halves go to the even digit. `fixedDecimals` keeps zeros at the end.
    static std::string FormatNumber(double value, int decimals, bool fixedDecimals);

    // "999.4m", "1500m", "12.3km"; an endless distance is "Escape"
    static Parts GetDistanceParts(double metres, bool decimal, bool fixedDecimals);
    static std::string ToDistanceString(double metres, bool decimal, bool fixedDecimals);

    // `autoDecimals` shows two below 10 m/s
    static Parts GetSpeedParts(double metresPerSecond, bool decimal, bool autoDecimals);
    static std::string ToSpeedString(double metresPerSecond, bool decimal, bool autoDecimals);

    static std::string ToForceString(float kilonewtons);  // "999kN", "1.25MN"
    static Parts GetMassParts(float tonnes, bool twoDecimals);
    static std::string ToMassString(float tonnes, bool twoDecimals);
    static std::string ToAreaString(float squareMetres, bool twoDecimals);
    static std::string ToVolumeString(float cubicMetres, bool twoDecimals);
    static std::string ToPercentString(float percent, bool wholeNumber);  // 100 is full

    static std::string ToSecondsString(float seconds);
    // "1d 1m"; with `countTotals` "1d 0h 1m 0s". Throws when the time isn't finite.
    static std::string ToTimeString(double seconds, bool withSeconds, bool countTotals);
    // For narrow panels: "99h 59m 59s", from a hundred hours on "4d 4h"
    static std::string ToShortTimeString(double seconds);
    // "T - 10s" before the event, "T + 10s" after it
    static std::string ToCountdownString(double seconds, bool withSeconds, bool countTotals);
};
