/*
 * Parses the text of a recipe into a tree of lines and works out where the copies of a shape go.
 * ReadRecipe splits the text and uses indentation to find each line's parent, while ReadLine hands
 * every word to Take, which files it by its first character. Copies are stored as text and only
 * parsed when Copies is called, so mistakes in them show up then. Errors are thrown by Fail.
 */
#include "engine/shapes/RecipeLine.h"

#include <algorithm>
#include <charconv>
#include <sstream>
#include <stdexcept>

namespace {
bool StartsNumber(char c) { return (c >= '0' && c <= '9') || c == '-' || c == '.'; }

// Never returns an empty list: empty text, a doubled comma or one at the end all fail, so callers
// may read the first number unchecked.
std::vector<double> Numbers(const RecipeLine& line, std::string_view text) {
    std::vector<double> numbers;
    for (const char *at = text.data(), *end = at + text.size();; ++at) {
        double number;
        const auto [next, problem] = std::from_chars(at, end, number);
        if (problem != std::errc() || (next != end && *next != ','))
            line.Fail("'" + std::string(text) + "' is not a list of numbers");
        numbers.push_back(number);
        if (at = next; at == end) return numbers;
    }
}

Double3 Point(const RecipeLine& line, std::string_view text) {
    const auto numbers = Numbers(line, text);
    if (numbers.size() != 3) line.Fail("'" + std::string(text) + "' should be x,y,z");
    return {numbers[0], numbers[1], numbers[2]};
}

// One number for all axes, or one for each
Double3 Scale(const RecipeLine& line, std::string_view text) {
    const auto numbers = Numbers(line, text);
    return numbers.size() == 1 ? Double3::one * numbers[0] : Point(line, text);
}

// The digit after x and the colon in row and fan keep shape names with the same beginning from
// being taken for copies.
bool IsCopy(const std::string& word) {
    if (word == "mx" || word == "my" || word == "mz") return true;
    if (word.size() > 1 && word[0] == 'x' && std::isdigit(word[1])) return true;
    return (word.starts_with("row") || word.starts_with("fan")) && word.find(':') != std::string::npos;
}

// Order matters here. Copies count only before the shape's word; after it, x6 would be just
// another name. Lists of numbers add up, whereas a second @ or ^ replaces the first.
void Take(RecipeLine& line, const std::string& word) {
    const std::string_view rest = std::string_view(word).substr(1);
    if (StartsNumber(word[0])) line.numbers.push_back(Numbers(line, word));
    else if (word[0] == '@') line.position = Point(line, rest);
    else if (word[0] == '^') line.turn = Point(line, rest);
    else if (word[0] == '*') line.scale = Scale(line, rest);
    else if (word[0] == '/') line.sides = Numbers(line, rest);
    else if (word[0] == '~') line.arc = Numbers(line, rest);
    else if (!line.word.empty()) line.names.push_back(word);
    else if (IsCopy(word)) line.copies.push_back(word);
    else line.word = word;
}

RecipeLine ReadLine(const std::string& text, const std::string& file, int number) {
    RecipeLine line{file, number};
    std::istringstream words(text);
    // A comment starts at a # that stands alone, so a colour like #E9E6DF is still read as a word.
    for (std::string word; words >> word && word != "#";) Take(line, word);
    if (line.word.empty() && !(line.copies.empty() && line.numbers.empty())) line.Fail("no shape is named");
    return line;
}

Matrix4 Moved(const Double3& by) { return glm::translate(Matrix4(1), ToGlm(by)); }
Matrix4 Turned(double angle) { return glm::mat4_cast(AngleAxis(angle, Double3::up)); }

// x6+30: six round y, the first at 30 degrees. row4:0,2,0: four in a row. fan5:15: five, 15 degrees apart.
// mx: the thing and its mirror image in x.
std::vector<Matrix4> Expand(const RecipeLine& line, const std::string& copy) {
    std::vector<Matrix4> places;
    if (copy[0] == 'm') {
        glm::dvec3 mirror(1);
        mirror[copy[1] - 'x'] = -1;
        return {Matrix4(1), glm::scale(Matrix4(1), mirror)};
    }
    // For x6+30 the count is "6" and the rest "30", which gives turns of 30, 90 and so on up to
    // 330. Without a separator the rest is "0", so x6 starts at 0.
    const std::size_t digits = copy[0] == 'x' ? 1 : 3, split = std::min(copy.find_first_of("+:"), copy.size());
    const auto count = Numbers(line, std::string_view(copy).substr(digits, split - digits))[0];
    if (count < 1 || count > 10000) line.Fail("'" + copy + "': so many copies can't be made");
    const std::string_view rest = split < copy.size() ? std::string_view(copy).substr(split + 1) : "0";
    for (int i = 0; i < int(count); ++i) {
        if (copy[0] == 'x') places.push_back(Turned(Numbers(line, rest)[0] + 360.0 * i / count));
        else if (copy[0] == 'f') places.push_back(Turned(Numbers(line, rest)[0] * i));
        else places.push_back(Moved(Point(line, rest) * i));
    }
    return places;
}
}

void RecipeLine::Fail(const std::string& complaint) const {
    throw std::runtime_error(file + ":" + std::to_string(number) + ": " + complaint);
}

bool RecipeLine::Has(std::string_view option) const {
    return std::find(names.begin(), names.end(), option) != names.end();
}

const std::string& RecipeLine::name(const char* what) const {
    if (names.empty()) Fail(word + " needs " + what);
    return names[0];
}

// Scales first, then turns, then moves, so the position is not affected by the line's own scale or
// turn.
Matrix4 RecipeLine::PlaceAt(const Double3& at) const {
    return glm::scale(Moved(at) * glm::mat4_cast(FromEuler(turn)), ToGlm(scale));
}

// Works from the copy written next to the word outwards, and each one repeats all that is there so
// far. "row3:2,0,0 x6" makes a ring of six and then three such rings, 18 places. Without copies
// there is one, the identity. The line's own placing is not included.
std::vector<Matrix4> RecipeLine::Copies() const {
    std::vector<Matrix4> places{Matrix4(1)};
    for (auto copy = copies.rbegin(); copy != copies.rend(); ++copy) {
        std::vector<Matrix4> more;
        for (const Matrix4& outer : Expand(*this, *copy))
            for (const Matrix4& inner : places) more.push_back(outer * inner);
        places = std::move(more);
    }
    return places;
}

std::vector<RecipeLine> ReadRecipe(const std::string& text, const std::string& file) {
    std::vector<RecipeLine> top;
    std::vector<std::size_t> indents;  // of the lines that are open
    std::istringstream in(text);
    std::string words;
    for (int number = 1; std::getline(in, words); ++number) {
        RecipeLine line = ReadLine(words, file, number);
        // Blank lines and comments are skipped before the indentation is looked at, so they don't
        // close any open line.
        if (line.word.empty()) continue;
        // Lines indented as far as this one or further are closed, as they can't be its parents.
        // After indents 0, 2 and 4, a line at 2 leaves only the 0 open and goes below that one.
        // Only spaces count.
        const std::size_t indent = words.find_first_not_of(' ');
        while (!indents.empty() && indents.back() >= indent) indents.pop_back();
        std::vector<RecipeLine>* home = &top;
        // The last line on each level is the open one. The way down is walked anew each time,
        // since a growing vector may move its lines.
        for (std::size_t depth = 0; depth < indents.size(); ++depth) home = &home->back().below;
        home->push_back(std::move(line));
        indents.push_back(indent);
    }
    return top;
}
