/*
 * Reads shader text into lines, with the lines of included files in place of each #include, and
 * turns such lines back into code. A file gets a number at its first use, and Append packs file
 * and line into one number for #line. PlaceOf unpacks that number by the same list of names, for
 * Fail as well as for what the compiler reports.
 */
#include "engine/graphics/shaders/ShaderText.h"

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <map>
#include <sstream>
#include <utility>

#include "engine/files/Files.h"

namespace {
// Only added to at the end, because a file's place here is the number that lines and finished code
// carry.
std::vector<std::string> fileNames;
constexpr int linesPerFile = 100000;  // compilers forget file numbers, so the lines say which file it is

int NumberOf(const std::string& file) {
    const auto found = std::find(fileNames.begin(), fileNames.end(), file);
    if (found != fileNames.end()) return int(found - fileNames.begin());
    fileNames.push_back(file);
    return int(fileNames.size()) - 1;
}

std::filesystem::path Folder() { return Files::Content() / "shaders"; }

// By their names, with and without the folder
std::map<std::string, std::string> ListFiles() {
    std::map<std::string, std::string> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Folder())) {
        if (entry.is_directory()) continue;
        const std::string file = std::filesystem::relative(entry.path(), Folder()).string();
        // Where two folders hold files of the same name, the bare name leads to the one visited
        // last.
        files[file] = files[entry.path().filename().string()] = file;
    }
    return files;
}

std::string FindIncluded(const ShaderLine& line) {
    const std::size_t open = line.text.find('"'), close = line.text.rfind('"');
    // Equal places mean that there is no quote or only one.
    if (open == close) line.Fail("#include wants a file name in quotes");
    // In #include "Noise.glsl" the quotes are at 9 and 20, so 10 letters are taken from 10 on.
    const std::string name = line.text.substr(open + 1, close - open - 1);
    const std::string included = ShaderText::FileOf(name);
    if (included.empty()) line.Fail("there is no file \"" + name + "\"");
    return included;
}

void AddLines(const std::string& file, std::string_view text, std::vector<ShaderLine>& lines, int depth) {
    std::istringstream in{std::string(text)};
    ShaderLine line{.file = NumberOf(file)};
    while (std::getline(in, line.text)) {
        // Lines with #include count as well, so the numbers agree with the file.
        ++line.number;
        if (!line.text.starts_with("#include")) {
            lines.push_back(line);
            continue;
        }
        // Files that include each other would go on forever, so an include is refused once eight
        // lie around it.
        if (depth == 8) line.Fail("files include each other without end");
        const std::string included = FindIncluded(line);
        AddLines(included, Files::ReadText(Folder() / included), lines, depth + 1);
    }
}
}

std::vector<std::string> ShaderLine::Words() const {
    std::istringstream in(text);
    std::vector<std::string> words;
    // Stops at the first word that begins with //, so a comment after the values is not taken for
    // one.
    for (std::string word; in >> word && !word.starts_with("//");) words.push_back(word);
    return words;
}

void ShaderLine::Fail(const std::string& problem) const {
    throw std::runtime_error(ShaderText::PlaceOf(file * linesPerFile + number) + ": " + problem);
}

float ShaderLine::ToNumber(const std::string& word) const {
    float value;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
    // The whole word must be read: "1.5f" stops at the f and fails.
    if (error != std::errc() || end != word.data() + word.size()) Fail("\"" + word + "\" is no number");
    return value;
}

int ShaderLine::Choose(const std::string& word, std::initializer_list<const char*> possible) const {
    std::string all;
    // Taken by reference, because the distance of its address from the first element is the
    // result.
    for (const char* const& name : possible) {
        if (word == name) return int(&name - possible.begin());
        all += (all.empty() ? "" : ", ") + std::string(name);
    }
    Fail("\"" + word + "\" is none of " + all);
}

std::string ShaderText::FileOf(const std::string& name) {
    // Listed once, at the first call; files added after that are not found.
    static const std::map<std::string, std::string> files = ListFiles();
    const auto found = files.find(name);
    return found == files.end() ? "" : found->second;
}

std::vector<ShaderLine> ShaderText::Read(const std::string& name) {
    const std::string file = FileOf(name);
    if (file.empty()) throw std::runtime_error("there is no file \"" + name + "\" in content/shaders");
    return Split(file, Files::ReadText(Folder() / file));
}

std::vector<ShaderLine> ShaderText::Split(const std::string& file, std::string_view text) {
    std::vector<ShaderLine> lines;
    AddLines(file, text, lines, 0);
    return lines;
}

void ShaderText::Append(std::string& code, const ShaderLine& line, const ShaderLine* before) {
    if (!before || before->file != line.file || before->number + 1 != line.number)
        code += "#line " + std::to_string(line.file * linesPerFile + line.number) + "\n";
    code += line.text + "\n";
}

std::string ShaderText::CodeOf(const std::string& name) {
    static std::map<std::string, std::string> known;  // every program begins with the same files
    if (const auto found = known.find(name); found != known.end()) return found->second;
    std::string code;
    const ShaderLine* before = nullptr;
    const std::vector<ShaderLine> lines = Read(name);
    // Hands over the previous line and remembers this one. The pointers hold because the vector no
    // longer changes.
    for (const ShaderLine& line : lines) Append(code, line, std::exchange(before, &line));
    return known[name] = code;
}

std::string ShaderText::PlaceOf(int line) {
    const auto file = std::size_t(line / linesPerFile);
    return "shaders/" + (file < fileNames.size() ? fileNames[file] : "?") + ":" + std::to_string(line % linesPerFile);
}
