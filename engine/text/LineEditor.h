// One line of text while someone works on it: typing, caret and selection. Places are bytes between whole letters.
#pragma once

#include <string>
#include <string_view>

class LineEditor {
public:
    std::string text;
    int limit = 0;         // letters; 0: none
    bool decimal = false;  // takes only what can stand in a number

    int caret() const { return end; }
    int selectionStart() const { return start < end ? start : end; }
    int selectionEnd() const { return start < end ? end : start; }
    std::string Selected() const { return text.substr(selectionStart(), selectionEnd() - selectionStart()); }

    void Type(std::string_view letters);  // in place of the selection
    void Delete(bool forwards);           // the selection, or else a letter
    void MoveTo(int place, bool select);
    void Step(bool forwards, bool select);
    void SelectAll();

private:
    int Next(int place) const;
    int Before(int place) const;
    int CountLetters() const;
    bool Takes(char32_t letter, int place) const;
    int start = 0, end = 0;  // the caret stands at the end, which may lie before the start
};
