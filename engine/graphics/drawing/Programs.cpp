/*
 * Compiles and links the programs of shader passes and keeps them. KeywordBits packs the keywords
 * that are on into a number, and For looks that number up in the pass; if it is new, For puts
 * defines, the engine's include and the property declarations before the pass's own code and hands
 * it to Link. Problems travel up as exceptions, with file numbers turned into names, and end in
 * the log.
 */
#include "engine/graphics/drawing/Programs.h"

#include <epoxy/gl.h>
#include <regex>

#include "engine/files/Files.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Material.h"
#include "engine/log/Log.h"

namespace {
const char* TypeName(PropertyType type) {
    // In the order of PropertyType, whose value is the index.
    static constexpr const char* names[] = {"float",          "int",         "vec4",     "mat4", "sampler2D",
                                            "sampler2DArray", "samplerCube", "sampler3D"};
    return names[int(type)];
}

// Writes the GLSL for a shader's properties: textures as uniforms with their place as the binding,
// the rest in one std140 block. The block must keep the order in which
// ShaderReader::PlaceProperties counted the offsets.
std::string Declarations(const Shader& shader) {
    std::string block, textures;
    for (const ShaderProperty& property : shader.properties()) {
        const std::string array = property.count > 1 ? "[" + std::to_string(property.count) + "]" : "";
        const std::string line = std::string(TypeName(property.type)) + " " + std::string(property.name.text()) + array;
        if (property.IsTexture())
            textures += "layout(binding = " + std::to_string(property.place) + ") uniform " + line + ";\n";
        else block += "    " + line + ";\n";
    }
    // GLSL allows no empty block, so a shader with textures alone gets none.
    if (!block.empty()) block = "layout(std140, binding = 1) uniform Properties {\n" + block + "};\n";
    return block + textures;
}

// "3:12(5): error: ..." or "3(12) : error ...": file 3, line 12, as the #line marks say.
std::string WithFileNames(const std::string& problems) {
    // The first group is the file, the second the line. A column such as \"(5)\" is matched as
    // well and so left out of the new text.
    static const std::regex place(R"((\d+)[:(](\d+)(\(\d+\)|\)))");
    std::string text;
    auto from = problems.begin();
    for (std::sregex_iterator i(problems.begin(), problems.end(), place), end; i != end; ++i) {
        text.append(from, (*i)[0].first);
        text += "shaders/" + ShaderFile::FileName(std::stoi((*i)[1])) + ":" + (*i)[2].str();
        from = (*i)[0].second;
    }
    return text.append(from, problems.end());
}

// Serves shaders and programs alike, as their GL functions have the same form. The log's length
// counts the closing zero and may be 0, hence at least one character.
template <class Get, class GetLog> void Check(unsigned name, GLenum status, Get get, GetLog getLog) {
    GLint good = 0, length = 0;
    get(name, status, &good);
    if (good) return;
    get(name, GL_INFO_LOG_LENGTH, &length);
    std::string problems(std::size_t(std::max(length, 1)), ' ');
    getLog(name, length, nullptr, problems.data());
    throw std::runtime_error(WithFileNames(problems));
}

// Owns a GL shader, so that it is deleted even when Check throws. A copy would delete it twice.
struct Stage {
    unsigned name;
    Stage(GLenum kind, const std::string& code) : name(glCreateShader(kind)) {
        const char* text = code.c_str();
        glShaderSource(name, 1, &text, nullptr);
        glCompileShader(name);
    }
    Stage(const Stage&) = delete;
    ~Stage() { glDeleteShader(name); }
};

GpuName Link(const std::string& head, const std::string& shared, const std::string& vertex,
             const std::string& fragment) {
    GpuName program(GpuName::Kind::Program, glCreateProgram());
    // The version must stand first in the code. Both stages get the same shared code, which can
    // tell them apart by VERTEX and FRAGMENT.
    const Stage first(GL_VERTEX_SHADER, "#version 450 core\n#define VERTEX\n" + head + shared + vertex);
    const Stage second(GL_FRAGMENT_SHADER, "#version 450 core\n#define FRAGMENT\n" + head + shared + fragment);
    for (const Stage* stage : {&first, &second}) {
        // Asked before linking, so that the compiler's own message is reported and not just a
        // failed link.
        Check(stage->name, GL_COMPILE_STATUS, glGetShaderiv, glGetShaderInfoLog);
        glAttachShader(program, stage->name);
    }
    glLinkProgram(program);
    Check(program, GL_LINK_STATUS, glGetProgramiv, glGetProgramInfoLog);
    // An attached shader outlives its deletion; once detached, it goes when Stage ends.
    for (const Stage* stage : {&first, &second}) glDetachShader(program, stage->name);
    return program;
}
}

// Bit i stands for the shader's keyword i, on globally or in the material: the first and third
// give 1 + 4 = 5. Bit 63 is taken by `depthOnly` in For, which leaves room for 63 keywords.
std::uint64_t Programs::KeywordBits(const Shader& shader, const Material* material) {
    std::uint64_t bits = 0;
    for (std::size_t i = 0; i < shader.keywords.size(); ++i)
        if (Graphics::HasKeyword(shader.keywords[i]) || (material && material->HasKeyword(shader.keywords[i])))
            bits |= std::uint64_t(1) << i;
    return bits;
}

unsigned Programs::For(const Shader& shader, int number, std::uint64_t keywords, bool depthOnly) {
    const ShaderPass& pass = shader.passes[number];
    const std::uint64_t key = keywords | std::uint64_t(depthOnly) << 63;
    if (const auto made = pass.programs.find(key); made != pass.programs.end()) return made->second;

    std::string head;
    if (depthOnly) head += "#define DEPTH_ONLY\n";
    for (std::size_t i = 0; i < shader.keywords.size(); ++i)
        if (keywords >> i & 1) head += "#define " + shader.keywords[i] + "\n";
    head += ShaderFile::CodeOf("include/Engine.glsl") + Declarations(shader);

    const std::string vertex =
        pass.code.vertex.empty() ? ShaderFile::CodeOf("include/SurfaceVertex.glsl") : pass.code.vertex;
    // 2450 is the queue that \"cutout\" gets. From there on the pass's own fragment code runs for
    // depth too, as it may discard pixels; solid surfaces do with an empty main.
    const bool hasHoles = shader.queue() >= 2450;
    const std::string fragment = depthOnly && !hasHoles ? "void main() {}\n" : pass.code.fragment;
    GpuName program;
    try {
        program = Link(head, pass.code.shared, vertex, fragment);
    } catch (const std::exception& error) { Log::Error("Shader \"" + shader.name() + "\": " + error.what()); }
    // After an error the empty program is kept as well, so that the same failure isn't compiled
    // and logged for each picture.
    return pass.programs.emplace(key, std::move(program)).first->second;
}
