// The lines of a shader with everything it includes, each knowing where it stands.
#pragma once

#include <string>
#include <string_view>
#include <vector>

struct ShaderLine {
    std::string text;
    int file = 0, number = 0;

    std::vector<std::string> Words() const;                    // without comments
    [[noreturn]] void Fail(const std::string& problem) const;  // names file and line
    float ToNumber(const std::string& word) const;
    // The place of the word among those that are possible here.
    int Choose(const std::string& word, std::initializer_list<const char*> possible) const;
};

class ShaderText {
public:
    // Files go by their name alone, whatever room of content/shaders they lie in.
    static std::string FileOf(const std::string& name);  // within content/shaders; empty if there is none
    static std::vector<ShaderLine> Read(const std::string& name);
    static std::vector<ShaderLine> Split(const std::string& file, std::string_view text);

    // Appends code so that the compiler counts its lines as the files do.
    static void Append(std::string& code, const ShaderLine& line, const ShaderLine* before);
    static std::string CodeOf(const std::string& name);
    static std::string PlaceOf(int line);  // "shaders/Sky.glsl:12", from a line that the compiler names
};
