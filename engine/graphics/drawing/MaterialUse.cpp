/*
 * Binds the program, pass state and values for a single draw outside the queue. CoverTarget uses
 * it to fill the target without vertex data. When UseMaterial returns false it has bound nothing,
 * so the caller must skip its draw.
 */
#include "engine/graphics/drawing/MaterialUse.h"

#include <epoxy/gl.h>

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/shaders/Programs.h"

bool UseMaterial(const Material& material, int pass, const PropertyBlock& own, SurfaceValues::Colours colours,
                 const std::function<void(PassState&)>& change) {
    // Kept between calls, one for each treatment of colours, so the two kinds never mix in one
    // set.
    static SurfaceValues linear, asOnScreen(SurfaceValues::Colours::AsOnScreen);
    SurfaceValues& values = colours == SurfaceValues::Colours::Linear ? linear : asOnScreen;
    const Shader& shader = material.shader();
    const unsigned program = Programs::For(shader, pass, Programs::KeywordBits(shader, &material));
    if (!program) return false;
    glUseProgram(program);
    PassState state = Programs::Pass(shader, pass).state;
    // Works on a copy, so the pass keeps its own state for other draws.
    change(state);
    state.Apply();
    const PropertyBlock* blocks[] = {&own, &material, &Graphics::globals};
    values.IsLarge() ? values.Clear() : values.Forget();  // what is drawn the same every frame is sent once
    const SurfaceValues::Place place = values.Add(shader, blocks);
    values.Send();
    values.Bind(shader, place);
    return true;
}

void CoverTarget(const Material& material, int pass, const PropertyBlock& own, const CoverOptions& options) {
    // The core profile needs a vertex array bound to draw, even one without attributes; the shader
    // makes the corners from their index.
    static const GpuName empty = GpuName::Make(GpuName::Kind::VertexArray);
    const auto flat = [&](PassState& state) {
        state.testsDepth = options.onlyBehind;
        state.writesDepth = false;
        state.cull = Cull::Off;
    };
    if (!UseMaterial(material, pass, own, options.colours, flat)) return;
    glBindVertexArray(empty);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}
