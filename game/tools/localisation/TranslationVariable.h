// A text as screen layouts and data files name it: a key of the translations, or the text itself.
#pragma once

#include "engine/fields/Fields.h"
#include "game/tools/localisation/TranslationText.h"

class TranslationVariable {
public:
    std::string key;
    bool plainText = false;  // `key` is the text
    FIELDS(TranslationVariable, key, plainText)

    TranslationVariable() = default;
    explicit TranslationVariable(const TranslationText& text) : key(text), plainText(true) {}
    static TranslationVariable OfKey(std::string key);

    bool HasKey() const;            // if not, owners show a text of their own
    TranslationText Field() const;  // in the current language; an unknown key is logged and empty
};
