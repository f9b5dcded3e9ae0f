// Makes translation tables of translation files, and files of tables.
// The English list gives every key its section, its place there and the layout of written files.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/tools/localisation/Zarvo_Translation.h"

// One key, as files and reports name it.
struct FieldReference {
    std::string group, name;
};

struct LoadedTranslation {
    Zarvo_Translation table;              // complete: English where the file says nothing
    std::vector<FieldReference> unknown;  // in the file, but not in the game or not in this section
    std::vector<FieldReference> missing;  // in the game, but not in the file
};

class TranslationBinder {
public:
    static const Zarvo_Translation& CreateDefault();       // English
    static LoadedTranslation Load(std::string_view text);  // throws at a text without a sound format
    static std::string Export(const Zarvo_Translation& table);
};
