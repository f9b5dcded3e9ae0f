/*
 * Checks how quantities, times and rich text are worded for the player. The tables call the
 * functions while they are being built and pair each result with the text that is wanted, so one
 * loop compares them all. Most cases sit where the wording changes: at a change of unit, at a
 * rounding limit, or at a value that is endless.
 */
#include "game/tools/core/numbers/Units.h"

#include <limits>

#include <gtest/gtest.h>

#include "game/tools/core/RichText.h"

namespace {
constexpr double endless = std::numeric_limits<double>::infinity();

struct Case {
    std::string shown;
    const char* wanted;
};
}

TEST(Units, ShowQuantitiesAsPilotsReadThem) {
    // Rounding differs by quantity. A distance of -0.4 without decimals loses its minus sign,
    // 2.675f lies just below 2.675 in binary but still gives 2.68t, and 1234 kN shows as 1.25MN,
    // not 1.23MN. Percentages pick their decimals by the unrounded value: 9.96 is below ten and
    // gives 10.0%, while 10.9 is cut to 10%.
    const Case cases[] = {
        {Units::ToDistanceString(999.4), "999.4m"},
        {Units::ToDistanceString(1500), "1500m"},
        {Units::ToDistanceString(12345), "12.3km"},
        {Units::ToDistanceString(1234567), "1234.6km"},
        {Units::ToDistanceString(-0.4, {.decimal = false}), "0m"},
        {Units::ToDistanceString(12, {.fixedDecimals = false}), "12m"},
        {Units::ToDistanceString(-endless), "Escape"},
        {Units::ToSpeedString(5.25, {.autoDecimals = true}), "5.25m/s"},
        {Units::ToSpeedString(15.27, {.autoDecimals = true}), "15.3m/s"},
        {Units::ToSpeedString(15.25), "15.2m/s"},
        {Units::ToSpeedString(15.25, {.decimal = false, .autoDecimals = true}), "15m/s"},
        {Units::ToForceString(998.99f), "999kN"},
        {Units::ToForceString(999), "1MN"},
        {Units::ToForceString(1234), "1.25MN"},
        {Units::ToMassString(2.675f, false), "2.68t"},
        {Units::ToMassString(2, true), "2.00t"},
        {Units::ToPercentString(9.96f, false), "10.0%"},
        {Units::ToPercentString(10.9f, false), "10%"},
        {Units::ToPercentString(5.7f, true), "5%"},
        {Units::ToPercentString(0.04f, false), "0.0%"},
    };
    for (const auto& [shown, wanted] : cases) EXPECT_EQ(shown, wanted);
}

TEST(Units, ShowTimesWithTheirLargestUnitFirst) {
    // 90061 is 86400 + 3600 + 60 + 1, one of each unit. Without countTotals units that are zero
    // are left out, so 86460 is "1d 1m". 59.9996 must round before it is split, or it would read
    // 60s. The short form changes at 100 hours: 360000 seconds are 4d 4h.
    const Case cases[] = {
        {Units::ToTimeString(90061), "1d 1h 1m 1s"},
        {Units::ToTimeString(86460, {.countTotals = false}), "1d 1m"},
        {Units::ToTimeString(86460), "1d 0h 1m 0s"},
        {Units::ToTimeString(30, {.withSeconds = false, .countTotals = false}), "0m"},
        {Units::ToTimeString(0, {.countTotals = false}), "0s"},
        {Units::ToTimeString(59.9996, {.countTotals = false}), "1m"},
        {Units::ToShortTimeString(3601), "1h 0m 1s"},
        {Units::ToShortTimeString(359999), "99h 59m 59s"},
        {Units::ToShortTimeString(360000), "4d 4h"},
        {Units::ToCountdownString(-10, {.countTotals = false}), "T + 10s"},
        {Units::ToCountdownString(10, {.countTotals = false}), "T - 10s"},
    };
    for (const auto& [shown, wanted] : cases) EXPECT_EQ(shown, wanted);
    // An endless time can't be split into whole units, so it is refused instead of shown as
    // nonsense.
    EXPECT_THROW(Units::ToTimeString(endless), std::overflow_error);
}

TEST(RichText, ShowsALargeValueWithASmallDimUnit) {
    EXPECT_EQ(RichText::ComposeValue("12", "t", 60),
              "<size=35><color=#FFFFFF80></color></size> <size=60>12</size><size=35><color=#FFFFFF80>t</color></size>");
    // Half of 255 is 127.5, which rounds up to 128, or 80 in hex.
    EXPECT_EQ(RichText::WithColor("!", Colour(1, 0.5f, 0)), "<color=#FF8000>!</color>");
}
