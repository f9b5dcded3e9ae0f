// Numbers as people read them, the same in every language: "." before the decimals, no groups of digits.
#pragma once

#include <string>
#include <string_view>

// As many decimals at most: 12.34567 with 4 is "12.3457", 2 is "2". Halves go away from zero, as the shortest
// text of the number reads. `all` keeps the zeros at the end. What comes out as zero has no minus sign.
std::string DecimalText(double value, int decimals, bool all = false);
std::string DecimalText(float value, int decimals, bool all = false);

std::string GeneralText(double value);  // up to 15 digits, "1E+20" where that gets too long

// The whole text has to be a number; spaces around it and a sign are fine.
template <class T> bool ReadNumberText(std::string_view text, T& value);
