// What graphics cards demand, and processors that draw in their place forgive.
#include <epoxy/gl.h>

#include <regex>
#include <set>

#include "engine/files/Files.h"
#include "engine/graphics/shaders/Programs.h"
#include "engine/graphics/shaders/Shader.h"
#include "tests/engine/graphics/TestPicture.h"

namespace {
// Asks the linked program for its attached shaders and hands back the source of the one at this
// stage, or nothing if there is none, as with a compute program.
std::string CodeOf(unsigned program, GLenum stage) {
    unsigned stages[2] = {};
    int count = 0;
    glGetAttachedShaders(program, 2, &count, stages);
    for (int i = 0; i < count; ++i) {
        int kind = 0, length = 0;
        glGetShaderiv(stages[i], GL_SHADER_TYPE, &kind);
        if (GLenum(kind) != stage) continue;
        glGetShaderiv(stages[i], GL_SHADER_SOURCE_LENGTH, &length);
        std::string code(std::size_t(length), ' ');
        glGetShaderSource(stages[i], length, nullptr, code.data());
        return code;
    }
    return "";
}

// All but those that are only parts of others
std::set<std::string> ShaderNames() {
    static const std::regex include("#include \"(.*)\\.glsl\"");
    std::set<std::string> names, parts;
    for (const auto& file : std::filesystem::recursive_directory_iterator(Files::Content() / "shaders")) {
        if (file.path().extension() != ".glsl") continue;
        const std::string text = Files::ReadText(file.path());
        // Collects what stands between the quotes without .glsl, so that it can be compared with
        // the bare file names below.
        for (std::sregex_iterator i(text.begin(), text.end(), include), end; i != end; ++i) parts.insert((*i)[1]);
        names.insert(file.path().stem().string());
    }
    std::erase_if(names, [&](const std::string& name) { return parts.contains(name); });
    return names;
}

// What a fragment shader takes up on a card; arrays count with their full length.
struct Needs {
    int places = 0, textures = 0;  // places: for values that corners hand over
};
// Builds the fragment stage as a program of its own: in a whole program, GL_PROGRAM_INPUT would
// list the inputs of the vertex stage instead. Inputs and uniforms that the code does not use are
// not active and cost nothing here.
Needs NeedsOf(const std::string& fragmentCode) {
    const char* text = fragmentCode.c_str();
    const unsigned program = glCreateShaderProgramv(GL_FRAGMENT_SHADER, 1, &text);
    Needs needs;
    const auto forEach = [&](GLenum kind, auto act) {
        int count = 0;
        glGetProgramInterfaceiv(program, kind, GL_ACTIVE_RESOURCES, &count);
        for (int i = 0; i < count; ++i) {
            const GLenum asked[] = {GL_TYPE, GL_ARRAY_SIZE};
            int found[2];
            // Room for three letters and the closing zero: "gl_FragCoord" arrives as "gl_", and so
            // built-in values are left out.
            char name[4] = {};
            glGetProgramResourceiv(program, kind, unsigned(i), 2, asked, 2, nullptr, found);
            glGetProgramResourceName(program, kind, unsigned(i), 4, nullptr, name);
            if (std::string(name) != "gl_") act(GLenum(found[0]), found[1]);
        }
    };
    forEach(GL_PROGRAM_INPUT, [&](GLenum type, int count) {
        // A matrix takes one place per column: an array of two mat3 counts 2 · 3 = 6.
        needs.places += count * (type == GL_FLOAT_MAT3 ? 3 : type == GL_FLOAT_MAT4 ? 4 : type == GL_FLOAT_MAT2 ? 2 : 1);
    });
    const std::set<GLenum> textures{GL_SAMPLER_2D,       GL_SAMPLER_3D,        GL_SAMPLER_CUBE,
                                    GL_SAMPLER_2D_ARRAY, GL_SAMPLER_2D_SHADOW, GL_SAMPLER_2D_ARRAY_SHADOW};
    forEach(GL_UNIFORM, [&](GLenum type, int count) { needs.textures += textures.contains(type) ? count : 0; });
    glDeleteProgram(program);
    return needs;
}
}

// Programs::forCard is shared by the whole process, so it is switched on for these tests and off
// again after each.
class Cards : public PictureTest {
protected:
    Cards() { Programs::forCard = true; }
    ~Cards() override { Programs::forCard = false; }
};

TEST_F(Cards, HaveRoomForEveryShader) {
    for (const std::string& name : ShaderNames()) {
        const Shader& shader = Shader::Find(name);
        // Each pass is built twice: with no keyword, and with the lowest 62 bits set at once.
        for (int pass = 0; pass < shader.passCount(); ++pass)
            for (const std::uint64_t keywords : {std::uint64_t(0), (std::uint64_t(1) << 62) - 1}) {
                SCOPED_TRACE(name + (keywords ? " with all keywords" : ""));
                const unsigned program = Programs::For(shader, pass, keywords);
                EXPECT_NE(program, 0u);
                // The failure is noted above; going on lets the other shaders be checked in the
                // same run.
                if (!program) continue;
                const std::string fragment = CodeOf(program, GL_FRAGMENT_SHADER);
                if (fragment.empty()) continue;  // a kernel
                const auto [places, textures] = NeedsOf(fragment);
                EXPECT_LE(places, 15);
                EXPECT_LE(textures, 16);
            }
    }
}
