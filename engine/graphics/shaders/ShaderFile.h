// What a shader file says: properties, passes and the code of their stages.
#pragma once

#include <map>

#include "engine/graphics/GpuName.h"
#include "engine/graphics/shaders/PassState.h"
#include "engine/graphics/shaders/Shader.h"
#include "engine/graphics/shaders/ShaderText.h"

struct ShaderPass {
    std::string name;
    PassState state;
    std::string shared, vertex, fragment, compute;  // code of the stages
    struct Program {
        GpuName name;
        bool isForAllLight;  // the others, for more and less light than now, are made, too
    };
    mutable std::map<std::uint64_t, Program> programs;  // by the keywords that are on
};

class ShaderFile {
public:
    // Throws with file and line.
    static Shader Read(std::string_view name);
    static Shader Parse(std::string_view name, std::string_view text);

private:
    static Shader FromLines(std::string_view name, const std::vector<ShaderLine>& lines);
    void Take(const ShaderLine& line);
    bool TakeDirective(const ShaderLine& line);
    bool TakeState(const ShaderLine& line, const std::vector<std::string>& words, PassState& state);
    void TakeQueue(const ShaderLine& line, const std::string& value);
    void StartPass(const std::string& name);
    void Begin(std::string ShaderPass::*next);
    void Finish();

    Shader shader;
    PassState first;     // settings that stand before the first pass hold for all
    std::string common;  // likewise code
    std::string ShaderPass::*stage = &ShaderPass::shared;
    std::optional<ShaderLine> before;
};

// Properties: `#property type name default`
ShaderProperty ReadProperty(const ShaderLine& line);
void FindBuffersAndImages(const std::string& code, std::vector<ShaderProperty>& properties);
int PlaceProperties(std::vector<ShaderProperty>& properties);  // returns the bytes of all plain values
std::string DeclareProperties(const std::vector<ShaderProperty>& properties);
