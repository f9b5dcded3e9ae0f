/*
 * Reads shader files, which are GLSL with extra # directives, into Shader objects. ReadLines
 * unfolds the includes into one list of lines that know their file and number. ShaderReader takes
 * them in turn: directives change its state or the shader, and all else is appended to the current
 * section's code. Finish then joins the common code to the passes and places the properties. File
 * names stay in one list for the whole run, so that the numbers in #line marks can be turned back
 * into names.
 */
#include "engine/graphics/drawing/ShaderFile.h"

#include <charconv>
#include <filesystem>
#include <sstream>

#include "engine/files/Files.h"

namespace {
std::vector<std::string> fileNames;

// The number is the name's index. Names are only ever added, so numbers in code already made stay
// valid.
int FileNumber(const std::string& name) {
    const auto found = std::find(fileNames.begin(), fileNames.end(), name);
    if (found != fileNames.end()) return int(found - fileNames.begin());
    fileNames.push_back(name);
    return int(fileNames.size()) - 1;
}

struct Line {
    std::string text;
    int file, number;
};

[[noreturn]] void Fail(const Line& line, const std::string& problem) {
    throw std::runtime_error("shaders/" + fileNames[line.file] + ":" + std::to_string(line.number) + ": " + problem);
}

std::vector<std::string> Words(const std::string& text) {
    std::istringstream in(text);
    std::vector<std::string> words;
    // A word that starts with // ends the list, so a remark after a directive isn't read as its
    // value.
    for (std::string word; in >> word && !word.starts_with("//");) words.push_back(word);
    return words;
}

// The result counts from the shaders folder. \"Waves.glsl\" included by \"water/Lake.glsl\" is
// \"water/Waves.glsl\" if that exists, else \"include/Waves.glsl\", whose absence shows when it is
// read.
std::string FindIncluded(const std::string& includer, const std::string& name) {
    const std::filesystem::path root = Files::Content() / "shaders";
    const std::string beside = (std::filesystem::path(includer).parent_path() / name).string();
    return std::filesystem::exists(root / beside) ? beside : "include/" + name;
}

// Puts an included file's lines where its #include stood. A file included twice appears twice; the
// limit on depth stops files that include each other.
void ReadLines(const std::string& name, std::string_view text, std::vector<Line>& lines, int depth = 0) {
    const int file = FileNumber(name);
    std::istringstream in{std::string(text)};
    int number = 0;
    for (std::string line; std::getline(in, line);) {
        ++number;
        const std::size_t open = line.find('"');
        // Counts only at the very start of a line; an indented #include stays in the code.
        if (!line.starts_with("#include")) lines.push_back({line, file, number});
        else if (open == std::string::npos || line.find('"', open + 1) == std::string::npos || depth > 8)
            Fail({line, file, number}, "#include wants a file name in quotes, at most 8 deep");
        else {
            const std::string included = FindIncluded(name, line.substr(open + 1, line.find('"', open + 1) - open - 1));
            try {
                ReadLines(included, Files::ReadText(Files::Content() / "shaders" / included), lines, depth + 1);
            } catch (const std::exception& error) {
                // A message that already names a place in a shader passes unchanged. Others, such
                // as from a failed read, rise to the outermost file and get the place of its
                // #include.
                if (depth > 0 || std::string_view(error.what()).starts_with("shaders/")) throw;
                Fail({line, file, number}, error.what());
            }
        }
    }
}

// Appends code so that the compiler counts lines as the files do.
void Append(std::string& code, const Line& line, const Line* before) {
    if (!before || before->file != line.file || before->number + 1 != line.number || code.empty())
        code += "#line " + std::to_string(line.number) + " " + std::to_string(line.file) + "\n";
    code += line.text + "\n";
}

// Turns a word into the enum value with the same index, so `names` must follow the enum's order.
// An unknown word fails with a list of all choices.
template <class T> T Choose(const Line& line, const std::string& word, std::initializer_list<const char*> names) {
    int index = 0;
    std::string all;
    for (const char* name : names) {
        if (word == name) return T(index);
        all += (index++ ? ", " : "") + std::string(name);
    }
    Fail(line, "\"" + word + "\" is none of " + all);
}

float Number(const Line& line, const std::string& word) {
    float value;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
    // The whole word has to be a number: \"2.5x\" fails although it starts with one.
    if (error != std::errc() || end != word.data() + word.size()) Fail(line, "\"" + word + "\" is no number");
    return value;
}
}

const std::string& ShaderFile::FileName(int number) {
    static const std::string unknown = "?";
    // The number may come from a compiler's message, so it can be out of range.
    return number >= 0 && number < int(fileNames.size()) ? fileNames[number] : unknown;
}

// The lines of one file, turned into a shader step by step.
class ShaderReader {
public:
    explicit ShaderReader(std::string_view name) { shader.title = name; }

    // Words that Directive doesn't know, such as #define or #if, count as code. After a directive
    // the next line may belong to another section, so `last` is cleared to make Append write a
    // fresh #line mark.
    void Take(const Line& line) {
        const std::vector<std::string> words = Words(line.text);
        const bool done = !words.empty() && words[0][0] == '#' && Directive(line, words);
        if (done) last = nullptr;
        else Append(Section(line), line, last);
        if (!done) previous = line, last = &previous;
    }

    Shader Finish() {
        // What stood before the first pass goes ahead of each pass's shared code, and so reaches
        // both vertex and fragment stage.
        for (ShaderPass& pass : shader.passes) pass.code.shared = common + pass.code.shared;
        PlaceProperties();
        // Moves the shader out, so a reader serves for one file.
        return std::move(shader);
    }

private:
    enum class Stage { Shared, Vertex, Fragment, Compute };

    std::string& Section(const Line&) {
        if (shader.passes.empty()) return common;
        ShaderCode& code = shader.passes.back().code;
        switch (stage) {
            case Stage::Vertex: return code.vertex;
            case Stage::Fragment: return code.fragment;
            case Stage::Compute: return code.compute;
            default: return code.shared;
        }
    }

    ShaderPass& Pass() {
        if (shader.passes.empty()) shader.passes.emplace_back();
        return shader.passes.back();
    }

    bool Directive(const Line& line, const std::vector<std::string>& words) {
        const std::string& what = words[0];
        const std::string value = words.size() > 1 ? words[1] : "";
        // Before the first pass, settings go into `first`, which StartPass copies into each new
        // pass; later ones change the current pass alone.
        PassState& state = (shader.passes.empty() ? first : shader.passes.back().state);
        if (what == "#property") AddProperty(line, words);
        else if (what == "#keywords") shader.keywords.insert(shader.keywords.end(), words.begin() + 1, words.end());
        else if (what == "#queue") SetQueue(line, value);
        else if (what == "#pass") StartPass(value);
        else if (what == "#vertex") Begin(Stage::Vertex);
        else if (what == "#fragment") Begin(Stage::Fragment);
        else if (what == "#compute") Begin(Stage::Compute);
        else if (what == "#blend")
            state.blend = Choose<Blend>(line, value, {"off", "alpha", "premultiplied", "add", "multiply"});
        else if (what == "#cull") state.cull = Choose<Cull>(line, value, {"back", "front", "off"});
        else if (what == "#depth") {
            // \"on\" tests and writes, \"test\" only tests, \"always\" only writes, \"off\" does
            // neither: the index's upper half turns off the test, an odd index the writing.
            const int choice = Choose<int>(line, value, {"on", "test", "always", "off"});
            state.testsDepth = choice < 2;
            state.writesDepth = choice % 2 == 0;
        } else if (what == "#write") {
            state.colours = 0;
            // One bit for each letter: \"rb\" gives 1 + 4 = 5, \"none\" gives 0.
            for (const char letter : value == "none" ? "" : value)
                state.colours |= 1 << Choose<int>(line, std::string(1, letter), {"r", "g", "b", "a"});
        } else if (what == "#stencil" && words.size() == 4) {
            state.usesStencil = true;
            state.stencilTest =
                Choose<Comparison>(line, value, {"always", "nearer", "equal", "notequal", "less", "greater"});
            state.stencilReference = std::uint8_t(Number(line, words[2]));
            state.stencilAction = Choose<StencilAction>(line, words[3], {"keep", "replace", "raise", "lower", "zero"});
        } else return false;
        return true;
    }

    void StartPass(const std::string& name) {
        shader.passes.emplace_back();
        shader.passes.back().name = name;
        shader.passes.back().state = first;
        stage = Stage::Shared;
    }
    void Begin(Stage next) {
        // A file with a single pass can do without #pass: its first stage directive opens a
        // nameless one.
        if (shader.passes.empty()) StartPass("");
        stage = next;
    }

    void SetQueue(const Line& line, const std::string& value) {
        // A number is taken as it is. The words give 2000, 2500 and 3000 by their index, and the
        // line below moves \"cutout\" to 2450, the value from which Programs::For expects holes.
        if (!value.empty() && std::isdigit(value[0])) shader.place = int(Number(line, value));
        else shader.place = 2000 + Choose<int>(line, value, {"solid", "cutout", "transparent"}) * 500;
        if (value == "cutout") shader.place = 2450;
    }

    void AddProperty(const Line& line, const std::vector<std::string>& words) {
        if (words.size() < 3) Fail(line, "#property wants a type and a name");
        std::string type = words[1];
        int count = 1;
        if (const std::size_t bracket = type.find('['); bracket != std::string::npos) {
            // For \"float[4]\" the bracket is at 5 of 8 characters, so 8 - 5 - 2 = 1 character is
            // the count; the type is then cut to \"float\".
            count = int(Number(line, type.substr(bracket + 1, type.size() - bracket - 2)));
            type.resize(bracket);
        }
        // A colour is stored as a vector; it differs only in how its default is read.
        const bool isColour = type == "colour";
        if (isColour) type = "vector";
        const auto kind = Choose<PropertyType>(
            line, type, {"float", "int", "vector", "matrix", "texture", "textures", "cube", "volume"});
        shader.values.push_back({words[2], kind, count, Default(line, kind, isColour, words)});
    }

    PropertyValue Default(const Line& line, PropertyType kind, bool isColour, const std::vector<std::string>& words) {
        // Relies on the texture kinds standing last in PropertyType. Their default is a number, 0
        // for \"black\" and 1 for all else.
        if (kind >= PropertyType::Texture) return words.size() > 3 && words[3] == "black" ? 0 : 1;
        if (kind == PropertyType::Matrix) return glm::mat4(1);
        if (isColour) return words.size() > 3 ? Colour::FromHex(words[3]) : Colour();
        glm::vec4 numbers(0);
        // Takes up to four numbers; those not given stay 0.
        for (std::size_t i = 3; i < words.size() && i < 7; ++i) numbers[int(i) - 3] = Number(line, words[i]);
        if (kind == PropertyType::Int) return int(numbers.x);
        return numbers;
    }

    // As std140 does: the code below declares them in the same order.
    void PlaceProperties() {
        // A float, a vector, a float[2] and a matrix land at 0, 16, 32 and 64, and the block ends
        // at 128. Textures lie outside the block and count their places from 0 on their own.
        int bytes = 0, textures = 0;
        for (ShaderProperty& property : shader.values) {
            if (property.IsTexture()) {
                property.place = textures++;
                continue;
            }
            // In std140 each element of an array takes at least 16 bytes, even a lone float.
            const int size = property.type == PropertyType::Matrix   ? 64
                             : property.type == PropertyType::Vector ? 16
                             : property.count > 1                    ? 16
                                                                     : 4;
            const int alignment = std::min(size, 16);
            // Rounds up to the next multiple of the alignment: 4 bytes used and 16 wanted gives
            // 16.
            property.place = (bytes + alignment - 1) / alignment * alignment;
            bytes = property.place + size * property.count;
        }
        shader.blockSize = (bytes + 15) / 16 * 16;
    }

    Shader shader;
    PassState first;  // settings that stand before the first pass hold for all
    std::string common;
    Stage stage = Stage::Shared;
    Line previous;
    // Null or the address of `previous` in this same reader, so a reader must not be copied while
    // it works.
    const Line* last = nullptr;
};

// Unfolds includes and adds #line marks but obeys no directives, so the file's text must be plain
// GLSL.
std::string ShaderFile::CodeOf(const std::string& file) {
    std::vector<Line> lines;
    ReadLines(file, Files::ReadText(Files::Content() / "shaders" / file), lines);
    std::string code;
    for (std::size_t i = 0; i < lines.size(); ++i) Append(code, lines[i], i ? &lines[i - 1] : nullptr);
    return code;
}

// `name` comes without its ending, which is added for messages and for finding includes beside it.
// The text itself is given, but what it includes is read from the shaders folder.
Shader ShaderFile::Parse(std::string_view name, std::string_view text) {
    std::vector<Line> lines;
    ReadLines(std::string(name) + ".glsl", text, lines);
    ShaderReader reader(name);
    for (const Line& line : lines) reader.Take(line);
    return reader.Finish();
}

Shader ShaderFile::Read(std::string_view name) {
    return Parse(name, Files::ReadText(Files::Content() / "shaders" / (std::string(name) + ".glsl")));
}
