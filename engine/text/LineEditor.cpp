/*
 * Edits a string by byte places, moving by whole letters with NextLetter. The selection lies
 * between `start` and `end`; when they are equal there is only a caret. Typing and deleting both
 * leave them equal, at the place of the change.
 */
#include "engine/text/LineEditor.h"

#include <algorithm>

#include "engine/text/Shaping.h"

int LineEditor::Next(int place) const {
    if (place < int(text.size())) NextLetter(text, place);
    return place;
}

int LineEditor::Before(int place) const {
    // Letters differ in length, so this walks from the beginning and keeps the last letter start
    // before `place`; at 0 it stays 0.
    int before = 0;
    for (int at = 0; at < place; NextLetter(text, at)) before = at;
    return before;
}

int LineEditor::CountLetters() const {
    int count = 0;
    for (int at = 0; at < int(text.size()); NextLetter(text, at)) ++count;
    return count;
}

bool LineEditor::Takes(char32_t letter, int place) const {
    if (letter < 32 || letter == 127) return false;
    if (!decimal) return true;
    if (letter == '-') return place == 0 && text.find('-') == std::string::npos;
    if (letter == '.') return text.find('.') == std::string::npos;
    return letter >= '0' && letter <= '9';
}

void LineEditor::Type(std::string_view letters) {
    if (letters.empty()) return;
    // Goes first, so that the replaced letters no longer count towards the limit.
    if (start != end) Delete(true);
    for (int at = 0; at < int(letters.size());) {
        const int from = at;
        const char32_t letter = NextLetter(letters, at);
        // A refused letter is skipped, not the rest: "1a2" in a decimal field gives "12".
        if (!Takes(letter, end) || (limit > 0 && CountLetters() >= limit)) continue;
        text.insert(end, letters.substr(from, at - from));
        start = end += at - from;
    }
}

void LineEditor::Delete(bool forwards) {
    // Without a selection, selects the neighbouring letter; at the edge of the text nothing is
    // selected and nothing erased.
    if (start == end) (forwards ? end : start) = forwards ? Next(end) : Before(end);
    const int from = selectionStart();
    text.erase(from, selectionEnd() - from);
    start = end = from;
}

void LineEditor::MoveTo(int place, bool select) {
    end = std::clamp(place, 0, int(text.size()));
    if (!select) start = end;
}

void LineEditor::Step(bool forwards, bool select) {
    // With a selection from 2 to 5, a plain step forwards only drops it and puts the caret at 5.
    if (start != end && !select) MoveTo(forwards ? selectionEnd() : selectionStart(), false);
    else MoveTo(forwards ? Next(end) : Before(end), select);
}

void LineEditor::SelectAll() {
    start = 0;
    end = int(text.size());
}
