/*
 * Turns a stored string into a text, either as it stands or by a lookup on each call, so a change
 * of language shows the next time someone asks.
 */
#include "game/tools/localisation/TranslationVariable.h"

#include "engine/log/Log.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/localisation/Zarvo_Translation.h"

TranslationVariable TranslationVariable::OfKey(std::string key) {
    TranslationVariable variable;
    variable.key = std::move(key);
    return variable;
}

// Data may write "None" or "NULL" for no text.
bool TranslationVariable::HasKey() const { return !key.empty() && key != "None" && key != "NULL"; }

TranslationText TranslationVariable::Field() const {
    if (plainText) return TranslationText::FromString(key);
    const auto& fields = Loc::GetTranslation().fields;
    if (const auto field = fields.find(key); field != fields.end()) return field->second;
    Log::Error("Empty field for key:" + key);
    return {};
}
