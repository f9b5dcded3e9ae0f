/*
 * Gives an element its text: a fixed string, or a translation that is fetched again and written
 * anew whenever the language changes.
 */
#include "game/ui/Caption.h"

#include "engine/canvas/TextElement.h"
#include "game/localisation/LanguageManager.h"
#include "game/localisation/TranslationText.h"

Caption::Caption(const TranslationText& text) : fixed(text) {}

std::string Caption::ToString() const { return translated ? translated().ToString() : fixed; }

void Caption::ShowIn(TextElement& element) const {
    element.text = ToString();
    if (translated)
        LanguageManager::OnLanguageChanged.Add(&element, [&element, text = translated] { element.text = text(); });
}
