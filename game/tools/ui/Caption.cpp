/*
 * Writes a caption into a text element and, if it is translated, writes it again at each language
 * change.
 */
#include "game/tools/ui/Caption.h"

#include "engine/canvas/TextElement.h"
#include "game/tools/localisation/LanguageManager.h"
#include "game/tools/localisation/TranslationText.h"

Caption::Caption(const TranslationText& text) : fixed(text) {}

std::string Caption::ToString() const { return translated ? translated().ToString() : fixed; }

void Caption::ShowIn(TextElement& element) const {
    element.text = ToString();
    // The function pointer is copied, since a temporary Caption is gone by the time this runs.
    if (translated)
        LanguageManager::OnLanguageChanged.Add(&element, [&element, text = translated] { element.text = text(); });
}
