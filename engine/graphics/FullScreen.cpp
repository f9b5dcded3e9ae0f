/*
 * Draws a material over the whole target with one triangle. Draw binds the target, sets the
 * viewport and resolves the target afterwards; DrawBehind uses the framebuffer and viewport that
 * the caller has bound, and tests against the depth already there. Neither writes depth.
 */
#include "engine/graphics/FullScreen.h"

#include <epoxy/gl.h>

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/drawing/PassState.h"
#include "engine/graphics/drawing/Programs.h"
#include "engine/graphics/drawing/SurfaceValues.h"

namespace {
// One triangle over everything, with the first pass or the wanted one.
void DrawTriangle(const Material& material, const PropertyBlock& own, int pass, bool testsDepth) {
    // OpenGL's core profile wants a vertex array bound even when, as here, the corners come from
    // the vertex shader and not from buffers.
    static const GpuName empty = GpuName::Make(GpuName::Kind::VertexArray);
    // Shared by all calls and refilled in each, so drawings must not overlap.
    static SurfaceValues values;
    const Shader& shader = material.shader();
    const unsigned program = Programs::For(shader, pass, Programs::KeywordBits(shader, &material));
    // Without a program nothing is drawn, and the target keeps what it had.
    if (!program) return;
    glUseProgram(program);
    // A copy: the changes below must not reach the shader's own pass, which others use too.
    PassState state = Programs::Pass(shader, pass).state;
    state.testsDepth = testsDepth;
    state.writesDepth = false;
    state.cull = Cull::Off;
    state.Apply();
    // From the narrowest to the widest: this call, the material, everything.
    const PropertyBlock* blocks[] = {&own, &material, &Graphics::globals};
    values.Clear();
    const SurfaceValues::Place place = values.Add(shader, blocks);
    values.Send();
    values.Bind(shader, place);
    glBindVertexArray(empty);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}
}

void FullScreen::Draw(const Texture& source, RenderTexture& target, const Material& material, int pass) {
    static const PropertyName mainTexture("_MainTex");
    PropertyBlock own;
    own.Set(mainTexture, TexturePointer(TexturePointer(), &source));  // not ours: only for this call
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer());
    glViewport(0, 0, target.width(), target.height());
    // A scissor left on by earlier drawing would cut the picture.
    glDisable(GL_SCISSOR_TEST);
    DrawTriangle(material, own, pass, false);
    target.Resolve();
}

void FullScreen::DrawBehind(const Material& material) { DrawTriangle(material, {}, 0, true); }

void FullScreen::Copy(const Texture& source, RenderTexture& target) {
    static const Material copy("Copy");
    Draw(source, target, copy);
}
