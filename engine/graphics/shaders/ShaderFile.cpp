/*
 * Builds a Shader from lines whose includes are already resolved. Take either obeys a line as a
 * directive or appends it to the code of the current place: the common code before the first pass,
 * then one stage of the latest pass. Finish must run last, because it joins the common code to
 * each pass and numbers the buffers and images that it finds there.
 */
#include "engine/graphics/shaders/ShaderFile.h"

#include "engine/graphics/drawing/DrawQueue.h"

Shader ShaderFile::Read(std::string_view name) {
    return FromLines(name, ShaderText::Read(std::string(name) + ".glsl"));
}

Shader ShaderFile::Parse(std::string_view name, std::string_view text) {
    return FromLines(name, ShaderText::Split(std::string(name) + ".glsl", text));
}

Shader ShaderFile::FromLines(std::string_view name, const std::vector<ShaderLine>& lines) {
    ShaderFile file;
    file.shader.title = name;
    for (const ShaderLine& line : lines) file.Take(line);
    file.Finish();
    // A Shader can only be moved, and a member is not moved out by a plain return.
    return std::move(file.shader);
}

void ShaderFile::Take(const ShaderLine& line) {
    // Lines such as #define or #if are no directives here and go on into the code.
    if (line.text.starts_with('#') && TakeDirective(line)) {
        before.reset();
        return;
    }
    std::string& code = shader.passes.empty() ? common : shader.passes.back().*stage;
    ShaderText::Append(code, line, before && !code.empty() ? &*before : nullptr);
    before = line;
}

// Settings go to the common state until there is a pass, then to the latest pass alone. False
// means that the line is left to the GLSL compiler.
bool ShaderFile::TakeDirective(const ShaderLine& line) {
    const std::vector<std::string> words = line.Words();
    const std::string value = words.size() > 1 ? words[1] : "";
    if (words[0] == "#property") shader.values.push_back(ReadProperty(line));
    else if (words[0] == "#keywords") shader.keywords.insert(shader.keywords.end(), words.begin() + 1, words.end());
    else if (words[0] == "#queue") TakeQueue(line, value);
    else if (words[0] == "#pass") StartPass(value);
    else if (words[0] == "#vertex") Begin(&ShaderPass::vertex);
    else if (words[0] == "#fragment") Begin(&ShaderPass::fragment);
    else if (words[0] == "#compute") Begin(&ShaderPass::compute);
    else return TakeState(line, words, shader.passes.empty() ? first : shader.passes.back().state);
    return true;
}

bool ShaderFile::TakeState(const ShaderLine& line, const std::vector<std::string>& words, PassState& state) {
    const std::string& what = words[0];
    const std::string value = words.size() > 1 ? words[1] : "";
    if (what == "#blend") state.blend = Blend(line.Choose(value, {"off", "alpha", "premultiplied", "add", "multiply"}));
    else if (what == "#cull") state.cull = Cull(line.Choose(value, {"back", "front", "off"}));
    else if (what == "#depth") {
        const int choice = line.Choose(value, {"on", "test", "always", "off"});
        // on, test, always and off are 0 to 3: the first two test, the even ones write.
        state.testsDepth = choice < 2;
        state.writesDepth = choice % 2 == 0;
    } else if (what == "#write") {
        state.colours = 0;
        // Each letter sets one bit, so "rg" gives 3 and "rgba" 15. "none" is emptied first, or
        // Choose would refuse its letters.
        for (const char letter : value == "none" ? "" : value)
            state.colours |= 1 << line.Choose(std::string(1, letter), {"r", "g", "b", "a"});
    } else if (what == "#stencil") {
        if (words.size() < 4) line.Fail("#stencil wants a comparison, a number and an action");
        state.usesStencil = true;
        state.stencilTest = Comparison(line.Choose(value, {"always", "equal", "notequal", "less", "greater"}));
        state.stencilReference = std::uint8_t(line.ToNumber(words[2]));
        state.stencilAction = StencilAction(line.Choose(words[3], {"keep", "replace", "raise", "lower", "zero"}));
    } else return false;
    return true;
}

void ShaderFile::TakeQueue(const ShaderLine& line, const std::string& value) {
    // In the order of the words below, as Choose gives the place.
    static constexpr int queues[] = {2000, DrawQueue::cutout, 3000};
    const bool isNumber = !value.empty() && std::isdigit(value[0]);
    shader.place =
        isNumber ? int(line.ToNumber(value)) : queues[line.Choose(value, {"solid", "cutout", "transparent"})];
}

void ShaderFile::StartPass(const std::string& name) {
    shader.passes.emplace_back();
    shader.passes.back().name = name;
    // A copy, so what this pass changes later does not reach the others.
    shader.passes.back().state = first;
    stage = &ShaderPass::shared;
}

void ShaderFile::Begin(std::string ShaderPass::*next) {
    if (shader.passes.empty()) StartPass("");
    // A pointer to a member, not an address, so it still holds when the vector of passes grows.
    stage = next;
}

void ShaderFile::Finish() {
    for (ShaderPass& pass : shader.passes) {
        pass.shared = common + pass.shared;
        // Must come before PlaceProperties, which gives what is found here its numbers.
        for (const std::string* code : {&pass.shared, &pass.vertex, &pass.fragment, &pass.compute})
            FindBuffersAndImages(*code, shader.values);
    }
    shader.blockSize = PlaceProperties(shader.values);
    for (std::size_t i = 0; i < shader.keywords.size(); ++i) {
        // The bit is the keyword's place: with "STRIPED LAMPS MIRRORS", lampBit is 2 and lightBits
        // is 2 + 4 = 6.
        const std::uint64_t bit = std::uint64_t(1) << i;
        if (shader.keywords[i] == "LAMPS") shader.lampBit = bit;
        if (shader.keywords[i] == "LAMPS" || shader.keywords[i] == "MIRRORS") shader.lightBits |= bit;
    }
}
