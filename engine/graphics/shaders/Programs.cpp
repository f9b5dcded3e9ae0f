/*
 * Compiles shader passes into programs on demand and keeps them with their pass, one for each
 * combination of keywords, depth-only drawing and card mode. KeywordBits turns the active keywords
 * into bits, For looks these up and has a missing program made, and Make writes the matching
 * defines before Compile joins them with the engine's code, the declared properties and the pass.
 * MakeReady goes the same way ahead of time, so that the first drawing needn't wait.
 */
#include "engine/graphics/shaders/Programs.h"

#include <epoxy/gl.h>

#include <regex>

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/drawing/DrawQueue.h"
#include "engine/log/Log.h"

namespace {
// "0:300012(5): error: ..." or "0(300012) : error ..."
std::string WithFileNames(const std::string& problems) {
    // Takes the number after the first colon or bracket, which is 300012 in both forms, and lets
    // ShaderText turn it into a readable place. The text between matches is kept as it is.
    static const std::regex place(R"(\d+[:(](\d+)(\(\d+\)|\)))");
    std::string text;
    auto from = problems.begin();
    for (std::sregex_iterator i(problems.begin(), problems.end(), place), end; i != end; ++i) {
        text.append(from, (*i)[0].first);
        text += ShaderText::PlaceOf(std::stoi((*i)[1]));
        from = (*i)[0].second;
    }
    return text.append(from, problems.end());
}

template <class Get, class GetLog> void Check(unsigned name, GLenum status, Get get, GetLog getLog) {
    GLint good = 0, length = 0;
    get(name, status, &good);
    if (good) return;
    get(name, GL_INFO_LOG_LENGTH, &length);
    // At least one character, so that the driver has somewhere to write even when it reports an
    // empty log.
    std::string problems(std::size_t(std::max(length, 1)), ' ');
    getLog(name, length, nullptr, problems.data());
    throw std::runtime_error(WithFileNames(problems));
}

void AddStage(unsigned program, GLenum kind, const char* name, const std::string& code) {
    const unsigned stage = glCreateShader(kind);
    // GLSL wants the version before everything else, so it is added here and not in the shader
    // files. The define tells shared code which stage it is compiled for.
    const std::string whole = "#version 450 core\n#define " + std::string(name) + "\n" + code;
    const char* text = whole.c_str();
    glShaderSource(stage, 1, &text, nullptr);
    glCompileShader(stage);
    glAttachShader(program, stage);
    glDeleteShader(stage);  // goes with the program
    // Checked only after the stage is attached and marked for deletion, so that a throw leaks
    // nothing: the caller's GpuName deletes the program, and the stage with it.
    Check(stage, GL_COMPILE_STATUS, glGetShaderiv, glGetShaderInfoLog);
}

// Buffers and images get the numbers that the values are bound to.
void Number(unsigned program, const std::vector<ShaderProperty>& properties) {
    // The linker drops what a program doesn't use. Such a block has no index and is skipped, and a
    // missing uniform has location -1, which OpenGL ignores.
    for (const ShaderProperty& property : properties) {
        const std::string name(property.name.text());
        if (property.type == PropertyType::Buffer) {
            const unsigned block = glGetProgramResourceIndex(program, GL_SHADER_STORAGE_BLOCK, name.c_str());
            if (block != GL_INVALID_INDEX) glShaderStorageBlockBinding(program, block, unsigned(property.place));
        } else if (property.type == PropertyType::Image)
            glProgramUniform1i(program, glGetUniformLocation(program, name.c_str()), property.place);
    }
}

GpuName Compile(const Shader& shader, const ShaderPass& pass, const std::string& defines, bool depthOnly) {
    const std::string head = defines + ShaderText::CodeOf("Engine.glsl") + DeclareProperties(shader.properties());
    GpuName program(GpuName::Kind::Program, glCreateProgram());
    if (!pass.compute.empty()) AddStage(program, GL_COMPUTE_SHADER, "COMPUTE", head + pass.shared + pass.compute);
    else {
        const bool isUsual = pass.vertex.empty(), hasHoles = shader.queue() >= DrawQueue::cutout;
        const std::string& vertex = isUsual ? ShaderText::CodeOf("SurfaceVertex.glsl") : pass.vertex;
        AddStage(program, GL_VERTEX_SHADER, "VERTEX", head + pass.shared + vertex);
        // Depth alone needs no colours, but a shader with holes must still run its fragment code
        // to leave pixels out; otherwise the holes would count as solid.
        const std::string& fragment = depthOnly && !hasHoles ? "void main() {}\n" : pass.shared + pass.fragment;
        AddStage(program, GL_FRAGMENT_SHADER, "FRAGMENT", head + fragment);
    }
    glLinkProgram(program);
    Check(program, GL_LINK_STATUS, glGetProgramiv, glGetProgramInfoLog);
    Number(program, shader.properties());
    return program;
}
}

std::uint64_t Programs::KeywordBits(const Shader& shader, const Material* material) {
    std::uint64_t bits = 0;
    // A keyword counts when it is set globally or on the material. With the first and third of
    // three set, the result is 5.
    for (std::size_t i = 0; i < shader.keywords.size(); ++i)
        if (Graphics::HasKeyword(shader.keywords[i]) || (material && material->HasKeyword(shader.keywords[i])))
            bits |= std::uint64_t(1) << i;
    return bits;
}

unsigned Programs::For(const Shader& shader, int number, std::uint64_t keywords, bool depthOnly) {
    const ShaderPass& pass = shader.passes[number];
    // Light doesn't change depth, so without these bits all light variants share one depth
    // program.
    if (depthOnly) keywords &= ~shader.lightBits;
    // The two highest bits mark depth-only and card programs, which leaves bits 0 to 61 for the
    // shader's keywords.
    const std::uint64_t key = keywords | std::uint64_t(depthOnly) << 63 | std::uint64_t(forCard) << 62;
    auto made = pass.programs.find(key);
    // A program that was made while lamps couldn't change may still lack its twin, so it goes on
    // from here once they can.
    if (made != pass.programs.end() && (made->second.isForAllLight || !lampsMayChange)) return made->second.name;
    const bool knowsLamps = !depthOnly && shader.lampBit;
    if (made == pass.programs.end())
        made =
            pass.programs.emplace(key, ShaderPass::Program{Make(shader, pass, keywords, depthOnly), !knowsLamps}).first;
    if (knowsLamps && lampsMayChange) {
        // Marked before the call below, because the twin asks for this program in turn; without
        // the mark the two would call each other endlessly.
        made->second.isForAllLight = true;
        For(shader, number, keywords ^ shader.lampBit);
    }
    return made->second.name;
}

// Broken code is logged and gives an empty name. For stores that like any other program, so the
// same variant isn't compiled and logged again at every drawing.
GpuName Programs::Make(const Shader& shader, const ShaderPass& pass, std::uint64_t keywords, bool depthOnly) {
    ++count;
    std::string defines = depthOnly ? "#define DEPTH_ONLY\n" : "";
    if (forCard) defines += "#define CARD\n";
    if (shader.queue() >= DrawQueue::transparent) defines += "#define SEE_THROUGH\n";
    for (std::size_t i = 0; i < shader.keywords.size(); ++i)
        if (keywords >> i & 1) defines += "#define " + shader.keywords[i] + "\n";
    try {
        return Compile(shader, pass, defines, depthOnly);
    } catch (const std::exception& error) { Log::Error("Shader \"" + shader.name() + "\": " + error.what()); }
    return {};
}

void Programs::MakeReady(const Material& material) {
    const Shader& shader = material.shader();
    const std::uint64_t keywords = KeywordBits(shader, &material);
    for (int pass = 0; pass < shader.passCount(); ++pass) For(shader, pass, keywords);
    const ShaderPass& first = shader.passes.front();
    // Prepares the depth-only variant just for materials that aren't see-through and whose first
    // pass writes depth with a vertex stage of its own. In other cases For compiles it when it is
    // first asked for.
    if (material.queue() < DrawQueue::transparent && first.state.writesDepth && !first.vertex.empty())
        For(shader, 0, keywords, true);
}
