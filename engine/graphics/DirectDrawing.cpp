/*
 * Binds one or several textures as the target when constructed; each Draw or Cover after that goes
 * into them. The destructor resolves the targets and sends the earlier view again, so nested
 * objects have to end in reverse order. FullScreen wraps this for a single picture.
 */
#include "engine/graphics/DirectDrawing.h"

#include <epoxy/gl.h>

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/drawing/MaterialUse.h"
#include "engine/graphics/drawing/MeshOnCard.h"
#include "engine/graphics/drawing/View.h"

// Needs at least one target, as the first sets the size. The list is copied but holds references,
// so the textures must outlive this object. The current view is saved before the body can send
// another.
DirectDrawing::DirectDrawing(const std::vector<DrawTarget>& wanted, const std::optional<Matrix4>& toScreen)
    : targets(wanted), before(std::make_unique<View>(View::Sent())) {
    const auto& [first, slice] = targets.front();
    // 1024 x 512 at mip 3 gives 128 x 64. The lower limit matters for narrow textures: 256 x 4 at
    // mip 4 would otherwise be 16 x 0.
    const glm::ivec2 size = glm::max(glm::ivec2(first.width(), first.height()) >> slice.mip, 1);
    unsigned framebuffer = first.framebuffer(slice);
    // One target uses the texture's own framebuffer. Several need a shared one, where the position
    // in the list is the number of the colour attachment.
    if (targets.size() > 1) {
        framebuffer = together = GpuName::Make(GpuName::Kind::Framebuffer);
        std::vector<GLenum> places;
        for (const auto& [texture, part] : targets) {
            places.push_back(GLenum(GL_COLOR_ATTACHMENT0 + places.size()));
            texture.AttachTo(together, places.back(), part);
        }
        // Without this list, a new framebuffer passes on only colour attachment 0.
        glNamedFramebufferDrawBuffers(together, int(places.size()), places.data());
    }
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glViewport(0, 0, size.x, size.y);
    glDisable(GL_SCISSOR_TEST);
    if (toScreen) View::Plain(*toScreen, size).Send();
}

DirectDrawing::~DirectDrawing() {
    for (const DrawTarget& target : targets) target.texture.Resolve();
    before->Send();
}

void DirectDrawing::Draw(const Mesh& mesh, const Material& material, int pass, const Matrix4& place,
                         const PropertyBlock& own) {
    if (!UseMaterial(material, pass, own, SurfaceValues::Colours::Linear)) return;
    mesh.onCard().DrawAlone(glm::mat4(place));
}

// Counted from the lower left corner; holds until the next call.
void DirectDrawing::Into(int x, int y, int width, int height) { glViewport(x, y, width, height); }

void DirectDrawing::Cover(const Material& material, int pass, const PropertyBlock& own) {
    CoverTarget(material, pass, own);
}

void FullScreen::Draw(const Texture& source, const RenderTexture& target, const Material& material, int pass) {
    static const PropertyName mainTexture("_MainTex");
    PropertyBlock own;
    own.Set(mainTexture, TexturePointer(TexturePointer(), &source));  // not ours: only for this call
    // The temporary object ends with this statement, so the target is resolved before Draw
    // returns.
    DirectDrawing({{target}}).Cover(material, pass, own);
}

void FullScreen::Copy(const Texture& source, const RenderTexture& target) {
    static const Material copy("Copy");
    Draw(source, target, copy);
}
