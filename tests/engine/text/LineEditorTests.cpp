/*
 * Types, selects and deletes in a line editor and compares the text left over, with letters of
 * several bytes among plain ones.
 */
#include "engine/text/LineEditor.h"

#include <gtest/gtest.h>

TEST(LineEditor, ReplacesTheSelectionAndKeepsLettersWhole) {
    LineEditor line;
    line.Type("Mün 火");
    // The caret steps back over 火, and the deletion takes the space before it.
    line.Step(false, false);
    line.Delete(false);
    line.Type("chen");
    EXPECT_EQ(line.text, "München火");
    line.MoveTo(1, false);
    line.Step(true, true);
    EXPECT_EQ(line.Selected(), "ü");
    line.Type("o");
    EXPECT_EQ(line.text, "Monchen火");
    line.SelectAll();
    line.Step(true, false);  // to the end of what was selected
    line.Delete(false);
    line.Delete(true);
    EXPECT_EQ(line.text, "Monchen");
}

TEST(LineEditor, TakesOnlyWhatFits) {
    const struct {
        // Counts letters, not bytes: "Größ" passes a limit of 4 with 6 bytes. Zero sets no limit.
        int limit;
        bool decimal;
        const char *typed, *text;
    } cases[] = {
        {4, false, "Größe", "Größ"}, {0, false, "a\tb\nc", "abc"}, {0, true, "-12.5.7x-", "-12.57"},
        {0, true, "3-1", "31"},      {3, true, "1.2345", "1.2"},
    };
    for (const auto& [limit, decimal, typed, text] : cases) {
        LineEditor line;
        line.limit = limit;
        line.decimal = decimal;
        line.Type(typed);
        EXPECT_EQ(line.text, text);
    }
}
