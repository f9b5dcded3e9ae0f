/*
 * Turns a document back into text that IniTextParser::Parse can read. ToText sends the sections in
 * order through one Writer, which appends to a single string and counts the blank lines since the
 * last header or key, so that demands for space from neighbours don't add up.
 */
#include <cassert>

#include "game/tools/localisation/IniTextParser.h"

namespace {
std::vector<std::string_view> Lines(std::string_view text) {
    std::vector<std::string_view> lines;
    for (std::size_t end; (end = text.find('\n')) != text.npos; text.remove_prefix(end + 1))
        lines.push_back(text.substr(0, end));
    lines.push_back(text);
    return lines;
}

class Writer {
public:
    std::string written;

    void WriteSection(const std::string& name, const IniSection& section) {
        assert(name.find('\n') == name.npos);
        WriteComment(section.comment, true);
        // If a comment was just written, the blank line before it still counts here, so none parts
        // it from the header.
        if (!written.empty()) EnsureBlankLines(1);
        WriteLine("[" + name + "]\n");
        bool isFirst = true;
        for (const auto& [key, entry] : section.entries) WriteEntry(key, entry, std::exchange(isFirst, false));
    }

private:
    int blankLines = 0;  // since the last header or key

    void WriteEntry(const std::string& key, const IniEntry& entry, bool isFirst) {
        if (!isFirst) EnsureBlankLines(entry.blankLinesBefore);
        WriteComment(entry.comment, !isFirst);
        const auto lines = Lines(entry.value);
        if (lines.size() > 1) EnsureBlankLines(1);
        // Breaks go before the further lines, not behind each, so the last line stays open for its
        // note.
        const char* separator = "";
        for (const std::string_view line : lines) {
            WriteLine(separator + ("    " + key + "=") + std::string(line));
            separator = "\n";
        }
        if (entry.afterComment) WriteComment(entry.afterComment, false);
        else written += '\n';
        if (lines.size() > 1) EnsureBlankLines(1);
    }

    void WriteComment(const std::optional<std::string>& comment, bool mayOpenWithBlankLine) {
        if (!comment) return;
        if (mayOpenWithBlankLine) EnsureBlankLines(1);
        for (const std::string_view line : Lines(*comment)) (written += "# ").append(line) += '\n';
    }

    void WriteLine(const std::string& line) {
        written += line;
        blankLines = 0;
    }

    void EnsureBlankLines(int wanted) {
        // Adds just what is lacking: after a value of several lines one blank line is there, so an
        // entry that wants 2 gets 1 more.
        for (; blankLines < wanted; ++blankLines) written += '\n';
    }
};
}

std::string IniTextParser::ToText(const IniData& data) {
    Writer writer;
    for (const auto& [name, section] : data.sections) writer.WriteSection(name, section);
    return std::move(writer.written);
}
