/*
 * Writes the chosen text into the text element at the start and again whenever the language
 * manager tells of a change, for which OnCreated signs up.
 */
#include "game/tools/localisation/TranslatedText.h"

#include "engine/canvas/TextElement.h"
#include "engine/scene/SceneObject.h"
#include "game/tools/localisation/LanguageManager.h"

DEFINE_FIELDS(TranslatedText, selector)
COMPONENT(TranslatedText)

void TranslatedText::OnCreated() { LanguageManager::OnLanguageChanged.Add(this, &TranslatedText::Refresh); }

void TranslatedText::Refresh() {
    if (!selector.HasKey()) return;
    if (TextElement* const text = object().GetBelow<TextElement>(true)) text->text = selector.Field();
}
