/*
 * Holds the table in use, or none for English; a reference from GetTranslation may end with the
 * next Use.
 */
#include "game/tools/localisation/Loc.h"

#include <cassert>

#include "engine/tasks/Task.h"
#include "game/tools/localisation/TranslationBinder.h"

namespace {
std::shared_ptr<const Zarvo_Translation> current;
}

const Zarvo_Translation& Loc::GetTranslation() {
    assert(Tasks::IsMainThread());
    return current ? *current : TranslationBinder::CreateDefault();
}
void Loc::Use(std::shared_ptr<const Zarvo_Translation> translation) { current = std::move(translation); }

// Nothing is checked here: the key must stand in the English texts, with which loaded tables
// begin.
TranslationText Loc::Text(std::string_view key) { return GetTranslation().fields.find(key)->second; }
