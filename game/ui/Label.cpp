/*
 * Writes a label into a text element and, if it is translated, leaves a handler that writes it
 * again when the language changes.
 */
#include "game/ui/Label.h"

#include "engine/canvas/TextElement.h"
#include "game/localisation/LanguageManager.h"
#include "game/localisation/TranslationText.h"

Label::Label(const TranslationText& text) : fixed(text) {}

std::string Label::ToString() const { return translated ? translated().ToString() : fixed; }

void Label::ShowIn(TextElement& element) const {
    element.text = ToString();
    if (translated)
        LanguageManager::OnLanguageChanged.Add(&element, [&element, text = translated] { element.text = text(); });
}
