/*
 * Checks how translation files are split into sections, keys, values and comments, and how they
 * are written again. Parsed sections are turned into plain text first, so that blanks and line
 * breaks in them show in the comparison. Entries ahead of the first section are looked up in the
 * globals.
 */
#include "game/tools/localisation/IniTextParser.h"

#include <gtest/gtest.h>

namespace {
// "key|value|after-comment" of everything read, a line each
std::string Describe(const IniSection& section) {
    std::string text;
    // A dash stands for no comment at all, which differs from an empty one.
    for (const auto& [key, entry] : section.entries)
        text += key + "|" + entry.value + "|" + entry.afterComment.value_or("-") + "\n";
    return text;
}
}

TEST(IniTextParser, ReadsLines) {
    const struct {
        const char *text, *entries;
    } cases[] = {
        {"Key=Value # note", "Key|Value | note\n"},
        {"  Key = Value \t\r\n", "Key | Value|-\n"},
        {"Key=a#", "Key|a#|-\n"},
        {"Path=a//b", "Path|a|b\n"},
        {"Sum=1=[1]", "Sum|1=[1]|-\n"},
        {"#Key=Value\n//Key=Value\n#\n//\nnonsense", ""},
        {"A=1\nB=2\na=3\nA=4 # dropped\n", "A|1\n4 |-\nB|2|-\na|3|-\n"},
        {"=\n", "||-\n"},
        {"\xEF\xBB\xBFKey=Value", "Key|Value|-\n"},
    };
    // Only the first = splits a line. Blanks around it stay, so "Key = Value" has the key "Key ",
    // while blanks at the end go if no comment follows. A key that comes again adds a line to its
    // value, and its comment is dropped.
    for (const auto& [text, entries] : cases) EXPECT_EQ(Describe(IniTextParser::Parse(text).globals), entries) << text;
}

TEST(IniTextParser, GathersSections) {
    const IniData data = IniTextParser::Parse("lost=1\n[Globals]\n[A]=B\nx=1\n[ B ]\nx=2\n[A] more\ny=3");
    std::string text;
    for (const auto& [name, section] : data.sections) text += "[" + name + "]\n" + Describe(section);
    // The second [A] continues the first, text after the bracket is ignored and blanks within it
    // count. "lost" belongs to no section, and [Globals] is an ordinary one.
    EXPECT_EQ(text, "[Globals]\n[A]\nx|1|-\ny|3|-\n[ B ]\nx|2|-\n");
    EXPECT_THROW(IniTextParser::Parse("[A]\nx=1\n [B"), std::runtime_error);
}

TEST(IniTextParser, WritesWhatItReadInItsOwnLayout) {
    const char* const read =
        "#about A\n[A]\n\nx=1\ny=2 //why\n\n\nlong=a\nlong=\nlong=b\nz=3\n#about B\n\n[B]\n#first\nx=1\n#second\ny=2\n";
    const char* const written =
        "\n# about A\n# \n[A]\n    x=1\n    y=2 # why\n\n\n    long=a\n    long=\n    long=b\n\n    z=3\n"
        "\n# about B\n# \n[B]\n# first\n# \n    x=1\n\n# second\n# \n    y=2\n";
    // The blank line after [A] is not kept, and the long value goes out as its key repeated, once
    // for each line.
    EXPECT_EQ(IniTextParser::ToText(IniTextParser::Parse(read)), written);
    EXPECT_EQ(IniTextParser::ToText({}), "");
}
