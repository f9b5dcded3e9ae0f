/*
 * Sends a pass's settings to the card, but only those that differ from the last ones applied. The
 * remembered state is shared by the whole program, so code that changes these settings directly
 * must call Forget, after which the next Apply sends everything.
 */
#include "engine/graphics/shaders/PassState.h"

#include <epoxy/gl.h>

namespace {
PassState current;
bool currentMirrored = false, isKnown = false;

void Switch(GLenum what, bool on) { on ? glEnable(what) : glDisable(what); }

void ApplyBlend(Blend blend) {
    Switch(GL_BLEND, blend != Blend::Off);
    switch (blend) {
        case Blend::Off: break;
        case Blend::Alpha:
            // Alpha is blended by factors of its own so that coverage adds up: 0.5 over 0.5 gives
            // 0.75, where the colour factors would give only 0.5.
            glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
            break;
        case Blend::Premultiplied: glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA); break;
        case Blend::Add: glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE, GL_ZERO, GL_ONE); break;
        case Blend::Multiply: glBlendFuncSeparate(GL_DST_COLOR, GL_ZERO, GL_ZERO, GL_ONE); break;
    }
}

void ApplyStencil(const PassState& state) {
    // Both lists are indexed by the enum values, so their order must match Comparison and
    // StencilAction.
    static constexpr GLenum tests[] = {GL_ALWAYS, GL_EQUAL, GL_NOTEQUAL, GL_LESS, GL_GREATER};
    static constexpr GLenum actions[] = {GL_KEEP, GL_REPLACE, GL_INCR, GL_DECR, GL_ZERO};
    Switch(GL_STENCIL_TEST, state.usesStencil);
    if (!state.usesStencil) return;
    glStencilFunc(tests[int(state.stencilTest)], state.stencilReference, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, actions[int(state.stencilAction)]);
}
}

void PassState::Apply(bool mirrored) const {
    const bool all = !isKnown;
    if (all || blend != current.blend) ApplyBlend(blend);
    if (all || cull != current.cull) {
        Switch(GL_CULL_FACE, cull != Cull::Off);
        glCullFace(cull == Cull::Front ? GL_FRONT : GL_BACK);
    }
    if (all || testsDepth != current.testsDepth || writesDepth != current.writesDepth) {
        // OpenGL writes no depth while the depth test is off. A pass that only writes therefore
        // keeps it on, with a comparison that always passes.
        Switch(GL_DEPTH_TEST, testsDepth || writesDepth);
        glDepthFunc(testsDepth ? GL_GEQUAL : GL_ALWAYS);  // reversed: nearer is greater
        glDepthMask(writesDepth);
    }
    // Also runs when just the last state used the stencil, since the test must then be switched
    // off.
    if (all || usesStencil || current.usesStencil) ApplyStencil(*this);
    if (all || colours != current.colours)
        glColorMask(colours & 1, (colours & 2) != 0, (colours & 4) != 0, (colours & 8) != 0);
    // Seen from the front, triangles turn clockwise: the axes are left-handed.
    if (all || mirrored != currentMirrored) glFrontFace(mirrored ? GL_CCW : GL_CW);
    current = *this;
    currentMirrored = mirrored;
    isKnown = true;
}

void PassState::Forget() { isKnown = false; }
