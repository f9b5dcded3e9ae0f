/*
 * Splits a text into lines and sorts them into sections and entries. Parse cuts off the lines and
 * hands them in order to one Reader, which remembers the open section and the comments and blank
 * lines met since the last item. The next header or new key takes these, so the order of lines
 * decides what belongs to what.
 */
#include "game/tools/localisation/IniTextParser.h"

#include <stdexcept>

namespace {
// With "\r" among them, files with Windows line ends read the same.
constexpr std::string_view whiteSpace = " \t\r\v\f";

std::string_view Trimmed(std::string_view line) {
    const std::size_t first = line.find_first_not_of(whiteSpace);
    if (first == line.npos) return {};
    return line.substr(first, line.find_last_not_of(whiteSpace) + 1 - first);
}

// 0 if no comment begins here. A marker that ends the line is ordinary text.
std::size_t CommentMarkerLength(std::string_view text) {
    for (const std::string_view marker : {"//", "#"})
        if (text.starts_with(marker) && text.size() > marker.size()) return marker.size();
    return 0;
}

class Reader {
public:
    IniData data;

    void ReadLine(std::string_view line) {
        ++lineNumber;
        line = Trimmed(line);
        if (line.empty()) ++blankLines;
        else if (const std::size_t marker = CommentMarkerLength(line)) ReadComment(line.substr(marker));
        else if (line.starts_with('[')) ReadHeader(line);
        else if (const std::size_t equals = line.find('='); equals != line.npos)
            ReadEntry(std::string(line.substr(0, equals)), line.substr(equals + 1));
    }

private:
    // Points into the reader's own data, so a Reader must not be copied or moved. A new section
    // may move the others in memory, hence ReadHeader sets this anew whenever it adds one.
    IniSection* section = &data.globals;
    std::optional<std::string> comment;
    int blankLines = 0;
    int lineNumber = 0;

    void ReadComment(std::string_view text) {
        if (!comment) comment.emplace();
        comment->append(text) += '\n';
    }

    void ReadHeader(std::string_view line) {
        const std::size_t close = line.find(']');
        if (close == line.npos)
            throw std::runtime_error("line " + std::to_string(lineNumber) + ": a section name needs a closing ]");
        // A section named again goes on where it stopped.
        section = &data.sections.GetOrAdd(std::string(line.substr(1, close - 1)));
        TakeWhatStoodBefore(*section);
    }

    void ReadEntry(const std::string& key, std::string_view text) {
        std::size_t end = 0;
        while (end < text.size() && !CommentMarkerLength(text.substr(end))) ++end;
        const std::string_view value = text.substr(0, end);

        // Asked before GetOrAdd, which would make the key exist. "Long=a" and then "Long=b" give
        // "a\nb"; a note behind the second line is dropped, and what stood before it waits for the
        // next new item.
        const bool isNewLineOfValue = section->entries.Find(key);
        IniEntry& entry = section->entries.GetOrAdd(key);
        if (isNewLineOfValue) {
            (entry.value += '\n') += value;
            return;
        }
        entry.value = value;
        if (end < text.size()) entry.afterComment = text.substr(end + CommentMarkerLength(text.substr(end)));
        TakeWhatStoodBefore(entry);
    }

    template <class T> void TakeWhatStoodBefore(T& item) {
        item.blankLinesBefore = std::exchange(blankLines, 0);
        if (comment) item.comment = std::exchange(comment, std::nullopt);
    }
};
}

IniData IniTextParser::Parse(std::string_view text) {
    constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
    if (text.starts_with(byteOrderMark)) text.remove_prefix(byteOrderMark.size());
    Reader reader;
    while (true) {
        const std::size_t end = text.find('\n');
        reader.ReadLine(text.substr(0, end));
        if (end == text.npos) return std::move(reader.data);
        text.remove_prefix(end + 1);
    }
}
