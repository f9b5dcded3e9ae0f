/*
 * Draws flat triangles and meshes over a target, with stencil masks, clipping and opacity. An
 * Overlay lives for one round of drawing: its constructor binds the target and clears depth and
 * stencil, each Draw sets up everything through Prepare, and the destructor restores the card's
 * settings and resolves the target. Mesh data is uploaded separately by OverlayMesh::Set and can
 * be drawn many times, whole or in ranges of indices. One backdrop is shared by all overlays and
 * begun anew through BeginFrame.
 */
#include "engine/graphics/effects/Overlay.h"

#include <epoxy/gl.h>

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/drawing/Backdrop.h"
#include "engine/graphics/drawing/MaterialUse.h"
#include "engine/graphics/drawing/MeshOnCard.h"
#include "engine/graphics/textures/RenderTexture.h"

std::function<void()> Overlay::draw;

namespace {
Backdrop& TheBackdrop() {
    static Backdrop backdrop;
    return backdrop;
}

// Makes half as much room again as needed, so that small growth doesn't allocate each time: 1000
// bytes reserve 1500, and a later 1400 fits. The room never shrinks.
void Grow(GpuName& buffer, std::size_t& room, std::size_t bytes, const void* data) {
    if (!buffer) buffer = GpuName::Make(GpuName::Kind::Buffer);
    if (bytes > room) glNamedBufferData(buffer, std::int64_t(room = bytes * 3 / 2), nullptr, GL_DYNAMIC_DRAW);
    else glInvalidateBufferData(buffer);  // else the card may have to finish the last picture first
    if (bytes) glNamedBufferSubData(buffer, 0, std::int64_t(bytes), data);
}

void Adapt(PassState& state, const OverlayStencil& stencil) {
    using Action = OverlayStencil::Action;
    state.testsDepth = state.writesDepth = false;
    state.cull = Cull::Off;
    state.usesStencil = true;
    // Masks nest by level: a Raise at level 0 makes the stencil 1 inside its shape, and content at
    // level 1 shows only there. The Lower that ends the mask must itself be drawn at level 1,
    // since it has to pass the same test.
    state.stencilTest = Comparison::Equal;
    state.stencilReference = std::uint8_t(stencil.level);
    state.stencilAction = stencil.action == Action::Raise   ? StencilAction::Raise
                          : stencil.action == Action::Lower ? StencilAction::Lower
                                                            : StencilAction::Keep;
    if (stencil.action != Action::None && !stencil.showsMask) state.colours = 0;
}
}

void OverlayMesh::Set(std::span<const OverlayVertex> corners, std::span<const std::uint32_t> triangles) {
    count = int(triangles.size());
    Grow(vertices, vertexRoom, corners.size_bytes(), corners.data());
    Grow(indices, indexRoom, triangles.size_bytes(), triangles.data());
    // Buffers keep their names when they grow, so a layout made once stays valid.
    if (layout) return;
    layout = GpuName::Make(GpuName::Kind::VertexArray);
    const auto attribute = [&](int place, int numbers, GLenum type, std::size_t offset) {
        glEnableVertexArrayAttrib(layout, place);
        // Bytes are scaled to the range 0 to 1, so a colour of 255 arrives as 1; floats pass
        // unchanged.
        glVertexArrayAttribFormat(layout, place, numbers, type, type == GL_UNSIGNED_BYTE, unsigned(offset));
        glVertexArrayAttribBinding(layout, place, 0);
    };
    attribute(0, 2, GL_FLOAT, offsetof(OverlayVertex, position));
    attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(OverlayVertex, colour));
    attribute(3, 2, GL_FLOAT, offsetof(OverlayVertex, coordinates));
    attribute(4, 4, GL_FLOAT, offsetof(OverlayVertex, extra));
    glVertexArrayVertexBuffer(layout, 0, vertices, 0, sizeof(OverlayVertex));
    glVertexArrayElementBuffer(layout, indices);
}

Overlay::Overlay() : Overlay(Graphics::Screen()) {}

Overlay::Overlay(RenderTexture& target) : target(target) {
    Bind();
    // Clearing obeys the write masks, so a state that writes depth must be set first. Depth 0 is
    // the farthest, as depth is reversed.
    PassState().Apply();
    glClearBufferfi(GL_DEPTH_STENCIL, 0, 0, 0);
}

void Overlay::Bind() const {
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer());
    glViewport(0, 0, target.width(), target.height());
    glDisable(GL_FRAMEBUFFER_SRGB);
}

Overlay::~Overlay() {
    glEnable(GL_FRAMEBUFFER_SRGB);
    glDisable(GL_SCISSOR_TEST);
    target.Resolve();
}

void Overlay::Draw(const OverlayMesh& mesh, const OverlayLook& look, int firstIndex, int indexCount) {
    if (!Prepare(look, glm::mat4(1))) return;
    glBindVertexArray(mesh.layout);
    // A negative count means everything from firstIndex to the end of the mesh.
    const int count = indexCount < 0 ? mesh.count - firstIndex : indexCount;
    // The card wants an offset in bytes, at 4 per index: index 6 starts at byte 24.
    glDrawElements(GL_TRIANGLES, count, GL_UNSIGNED_INT, reinterpret_cast<const void*>(std::size_t(firstIndex) * 4));
}

void Overlay::Draw(const Mesh& mesh, const Matrix4& toPixels, const OverlayLook& look) {
    if (!Prepare(look, glm::mat4(toPixels))) return;
    mesh.onCard().DrawAlone(glm::mat4(toPixels), object[3]);
}

bool Overlay::Prepare(const OverlayLook& look, const glm::mat4& toPixels) {
    static const Material plain("Overlay");
    static const PropertyName mainTexture("_MainTex");
    const Material& material = look.material ? *look.material : plain;
    // Bound anew for each drawing, since another overlay or other drawing in between may have
    // changed the target or the conversion of colours.
    Bind();
    // Works on a copy, so that setting the texture leaves the caller's values alone.
    PropertyBlock own = look.values ? *look.values : PropertyBlock();
    if (look.texture) own.Set(mainTexture, TexturePointer(TexturePointer(), look.texture));
    if (!UseMaterial(material, 0, own, SurfaceValues::Colours::AsOnScreen,
                     [&](PassState& state) { Adapt(state, look.stencil); }))
        return false;

    // A negative size is an error in OpenGL that would leave the old rectangle in force; with 0
    // nothing is drawn.
    if (look.clip) glScissor(look.clip->x, look.clip->y, std::max(look.clip->width, 0), std::max(look.clip->height, 0));
    look.clip ? glEnable(GL_SCISSOR_TEST) : glDisable(GL_SCISSOR_TEST);
    // glm stores columns, so the transposed matrix yields rows. Three are enough for a matrix that
    // moves, turns and scales, and the fourth place is free for opacity and pixel size.
    const glm::mat4 rows = glm::transpose(toPixels);
    for (int row = 0; row < 3; ++row) object[row] = rows[row];
    // The visible range is 2 wide, from -1 to 1, so a pixel of a target 1000 wide measures 0.002.
    object[3] = {look.opacity, 0, 2.0f / target.width(), 2.0f / target.height()};
    // These attributes have no array in OverlayMesh's layout, so every corner reads the same
    // constant value.
    for (unsigned row = 0; row < 4; ++row) glVertexAttrib4fv(8 + row, &object[row].x);
    return true;
}

void Overlay::BeginFrame() { TheBackdrop().Begin(); }
const Texture& Overlay::Backdrop() { return TheBackdrop().Get(); }
