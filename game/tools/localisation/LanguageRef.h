// One language that the player can choose.
#pragma once

#include <string>

#include "engine/fields/Fields.h"

struct LanguageRef {
    std::string codeName;      // names its file: "German"
    bool custom = false;       // a file that the player put into the Custom Translations folder
    std::string displayName;   // "Deutsch"
    std::string overrideFont;  // empty: letters that the default font has

    FIELDS(LanguageRef, codeName, displayName, overrideFont)
    bool IsSame(const LanguageRef& other) const { return codeName == other.codeName && custom == other.custom; }
};
