// Quantities as the player reads them. One set of thresholds, decimals and symbols for every screen.
#pragma once

#include <string>

// What isn't said has its usual form.
struct DistanceForm {
    bool decimal = true;        // one place
    bool fixedDecimals = true;  // also when it is 0
};
struct SpeedForm {
    bool decimal = true;
    bool autoDecimals = false;  // two below 10 m/s
};
struct TimeForm {
    bool withSeconds = true;
    bool countTotals = true;  // "1d 0h 1m 0s", not "1d 1m"
};

class Units {
public:
    struct Parts {
        std::string number, unit;
        std::string Joined() const { return number + unit; }
    };

    // Exact halves go to the even digit. `fixedDecimals` keeps zeros at the end.
    static std::string FormatNumber(double value, int decimals, bool fixedDecimals);

    // "999.4m", "1500m", "12.3km"; an endless distance is "Escape"
    static Parts GetDistanceParts(double metres, DistanceForm form = {});
    static std::string ToDistanceString(double metres, DistanceForm form = {});

    static Parts GetSpeedParts(double metresPerSecond, SpeedForm form = {});
    static std::string ToSpeedString(double metresPerSecond, SpeedForm form = {});

    static std::string ToForceString(float kilonewtons);  // "999kN", "1.25MN"
    static Parts GetMassParts(float tonnes, bool twoDecimals);
    static std::string ToMassString(float tonnes, bool twoDecimals);
    static std::string ToAreaString(float squareMetres, bool twoDecimals);
    static std::string ToVolumeString(float cubicMetres, bool twoDecimals);
    static std::string ToPercentString(float percent, bool wholeNumber);  // 100 is full

    static std::string ToSecondsString(float seconds);
    static std::string ToTimeString(double seconds, TimeForm form = {});  // throws when the time isn't finite
    // For narrow panels: "99h 59m 59s", from a hundred hours on "4d 4h"
    static std::string ToShortTimeString(double seconds);
    // "T - 10s" before the event, "T + 10s" after it
    static std::string ToCountdownString(double seconds, TimeForm form = {});
};
