// Reads and writes the plain text format of translation files:
//
//   [Section]
//       # a comment, // another
//       Key=Value # a note
//       Long=first line
//       Long=second line
//
// A value ends where a comment begins: it can hold neither "#" nor "//", but as its very last characters.
#pragma once

#include <string>
#include <string_view>

#include "game/tools/localisation/IniData.h"

class IniTextParser {
public:
    // Skips lines that mean nothing. Throws at a section without its closing bracket.
    static IniData Parse(std::string_view text);

    static std::string ToText(const IniData& data);
};
