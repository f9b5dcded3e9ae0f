/*
 * Checks how numbers are written with a limited count of decimals and read back from text.
 */
#include "engine/math/NumberText.h"

#include <gtest/gtest.h>

TEST(NumberText, RoundsHalvesAwayFromZeroAsTheNumberReads) {
    // The double nearest to 2.675 lies slightly below it, so rounding its exact value would give
    // 2.67; the digits as one reads them decide instead. The flag keeps zeros at the end, and a
    // result of zero loses its minus.
    const struct {
        double value;
        int decimals;
        bool all;
        const char* text;
    } cases[] = {
        {12.34567, 4, false, "12.3457"}, {2, 4, false, "2"},        {0.00005, 4, false, "0.0001"},
        {2.675, 2, false, "2.68"},       {-0.004, 2, true, "0.00"}, {99.995, 2, false, "100"},
        {1234567, 2, false, "1234567"},  {0.5, 2, true, "0.50"},    {-9.96, 1, false, "-10"},
    };
    for (const auto& [value, decimals, all, text] : cases) {
        EXPECT_EQ(DecimalText(value, decimals, all), text);
        // As a float the same number has another rounding error, and must still give the same
        // text.
        EXPECT_EQ(DecimalText(float(value), decimals, all), text);
    }
}

TEST(NumberText, ReadsWholeTextsOnly) {
    double value = 0;
    EXPECT_TRUE(ReadNumberText(" +1.5 ", value) && value == 1.5);
    for (const char* text : {"", " ", "1,5", "1.5 m", "+-1"}) EXPECT_FALSE(ReadNumberText(text, value)) << text;
}
