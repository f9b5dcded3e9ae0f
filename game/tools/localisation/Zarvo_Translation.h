// Every text of the game in one language. A finished table never changes; another language is another table.
#pragma once

#include <map>

#include "game/tools/localisation/TranslationText.h"

class Zarvo_Translation {
public:
    std::map<std::string, TranslationText, std::less<>> fields;  // holds every key, in English if need be
};
