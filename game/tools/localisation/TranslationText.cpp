/*
 * Picks a form of a text and fills its placeholders. A TranslationText holds the numbered forms,
 * shared unchanged among its copies; its Inject functions take form 0 and pass it on as a
 * FormattedText. Each call there gives a new text made by Fill, so several placeholders are filled
 * by a chain of calls.
 */
#include "game/tools/localisation/TranslationText.h"

#include <charconv>
#include <functional>
#include <optional>

namespace {
// "}%" ends a form's number, "%" the plain placeholder. Gives none for anything else.
struct Ending {
    int form = 0;
    std::size_t length;
};

std::optional<Ending> ReadEnding(std::string_view text, bool formsAllowed) {
    if (text.starts_with('%')) return Ending{0, 1};
    if (!formsAllowed || !text.starts_with('{')) return std::nullopt;
    // For "{1}%" close is 2 and the length 4. "{}%" and numbers too large for an int pass here as
    // well; from_chars then leaves the form at 0.
    const std::size_t close = text.find_first_not_of("0123456789", 1);
    if (close == text.npos || !text.substr(close).starts_with("}%")) return std::nullopt;
    Ending ending{0, close + 2};
    std::from_chars(text.data() + 1, text.data() + close, ending.form);  // no number a form could have: the plain text
    return ending;
}

// One pass from left to right: what was filled in is never searched again.
std::string Fill(std::string_view text, std::string_view name, bool formsAllowed,
                 const std::function<std::string(int form)>& value) {
    const std::string opening = "%" + std::string(name);
    std::string filled;
    for (std::size_t start; (start = text.find(opening)) != text.npos;) {
        const auto ending = ReadEnding(text.substr(start + opening.size()), formsAllowed);
        // Without a proper ending just the "%" is copied and the search goes on behind it: for the
        // name "planet", "%planets%" stays as it is. In "To %planet{1}%!" start is 3, and 3 + 7 +
        // 4 = 14 characters go, which leaves "!".
        filled += text.substr(0, ending ? start : start + 1);
        if (ending) filled += value(ending->form);
        text.remove_prefix(ending ? start + opening.size() + ending->length : start + 1);
    }
    return filled += text;
}
}

TranslationText::TranslationText(Variants variants) : forms(std::make_shared<const Variants>(std::move(variants))) {}

TranslationText TranslationText::FromString(std::string text) { return TranslationText({{0, std::move(text)}}); }

std::string TranslationText::ToString() const { return GetVariant(0); }

std::string TranslationText::GetVariant(int number) const {
    // The wanted form, else form 0, else the first there is, so a translation may give fewer forms
    // than English.
    if (const auto wanted = forms->find(number); wanted != forms->end()) return wanted->second;
    if (const auto plain = forms->find(0); plain != forms->end()) return plain->second;
    return forms->empty() ? "" : forms->begin()->second;
}

FormattedText TranslationText::GetFormatted(int number) const { return FormattedText(GetVariant(number)); }

FormattedText TranslationText::Inject(std::string_view value, std::string_view name) const {
    return GetFormatted(0).Inject(value, name);
}
FormattedText TranslationText::InjectTranslation(const TranslationText& other, std::string_view name) const {
    return GetFormatted(0).InjectTranslation(other, name);
}
FormattedText TranslationText::InjectPlanet(const TranslationText& planet) const {
    return GetFormatted(0).InjectPlanet(planet);
}

FormattedText FormattedText::Inject(std::string_view value, std::string_view name) const {
    return FormattedText(Fill(text, name, false, [&](int) { return std::string(value); }));
}
FormattedText FormattedText::InjectTranslation(const TranslationText& other, std::string_view name) const {
    // The sentence itself names the form it needs: "%planet{1}%" takes form 1 of the other text.
    return FormattedText(Fill(text, name, true, [&](int form) { return other.GetVariant(form); }));
}
