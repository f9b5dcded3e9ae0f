#include "engine/text/LineStarts.h"

#include <unicode/ubrk.h>

#include "engine/text/Shaping.h"

namespace {
// Of Chinese and Japanese
bool IsIdeograph(char32_t letter) {
    return (letter >= 0x2E80 && letter < 0xAC00) || (letter >= 0xF900 && letter < 0xFB00) ||
           (letter >= 0xFF00 && letter < 0xFFF0) || letter >= 0x20000;
}

// For each byte of the text, what the dictionary says. It knows what belongs to a word's end, too: 。」ー
std::vector<bool> WordStarts(const std::string& text) {
    UErrorCode status = U_ZERO_ERROR;
    static UBreakIterator* const words = ubrk_open(UBRK_LINE, "ja@lw=phrase", nullptr, 0, &status);
    UText reader = UTEXT_INITIALIZER;
    utext_openUTF8(&reader, text.data(), std::int64_t(text.size()), &status);
    ubrk_setUText(words, &reader, &status);
    std::vector<bool> starts(text.size() + 1);
    for (int byte = ubrk_first(words); byte != UBRK_DONE; byte = ubrk_next(words)) starts[std::size_t(byte)] = true;
    utext_close(&reader);
    return starts;
}

// In a language that writes blanks
bool BeginsWord(char32_t before, char32_t letter) {
    static constexpr std::u32string_view neverFirst = U" %.,:;!?)";  // "50 %", "Vraiment ?"
    return (before == ' ' || before == '\t' || before == '-') && neverFirst.find(letter) == std::u32string_view::npos;
}
}

void FindLineStarts(std::vector<Letter>& letters, const std::string& text) {
    std::vector<bool> words;
    char32_t before = 0;
    int last = -1;
    for (Letter& letter : letters) {
        int byte = letter.byte;
        const char32_t now = NextLetter(text, byte);
        const bool needsDictionary = IsIdeograph(before) || IsIdeograph(now);
        if (needsDictionary && words.empty()) words = WordStarts(text);
        const bool isWord = needsDictionary ? words[std::size_t(letter.byte)] : BeginsWord(before, now);
        letter.mayBeginLine = isWord && letter.byte != last;  // the first of those that share a byte
        last = letter.byte;
        before = now;
    }
}
