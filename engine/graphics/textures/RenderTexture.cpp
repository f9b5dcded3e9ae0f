/*
 * Gives a texture the framebuffers it is drawn through, each made when it is first asked for. With
 * several samples there are two sides: drawing goes to sampledColour, and Resolve merges that into
 * the texture itself, which is what others read. Work that goes straight to the texture leaves the
 * samples behind; samplesAreOld remembers this until ContinueDrawing copies the picture back.
 * Depth has its own plain copy, made on demand by depthName.
 */
#include "engine/graphics/textures/RenderTexture.h"

#include <cassert>

#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/shaders/PassState.h"
#include "engine/graphics/textures/Formats.h"

namespace {
GpuName MakePlane(const TextureLayout& layout, GLenum format, int samples) {
    unsigned name;
    glCreateTextures(samples > 1 ? GL_TEXTURE_2D_MULTISAMPLE : GL_TEXTURE_2D, 1, &name);
    if (samples > 1) glTextureStorage2DMultisample(name, samples, format, layout.width, layout.height, GL_TRUE);
    else glTextureStorage2D(name, 1, format, layout.width, layout.height);
    return {GpuName::Kind::Texture, name};
}
GLenum DepthFormat(const RenderTexture::Options& options) {
    return options.stencil ? GL_DEPTH32F_STENCIL8 : GL_DEPTH_COMPONENT32F;
}
GLenum DepthPlace(const RenderTexture::Options& options) {
    return options.stencil ? GL_DEPTH_STENCIL_ATTACHMENT : GL_DEPTH_ATTACHMENT;
}
// The smallest limit wins, since colour and depth of one framebuffer need equal sample counts: 8
// wanted with limits of 8, 8 and 4 gives 4. Anything below 1 becomes 1.
int PossibleSamples(int wanted) {
    for (const GLenum limit : {GL_MAX_SAMPLES, GL_MAX_COLOR_TEXTURE_SAMPLES, GL_MAX_DEPTH_TEXTURE_SAMPLES}) {
        int most = 1;
        glGetIntegerv(limit, &most);
        wanted = std::min(wanted, most);
    }
    return std::max(wanted, 1);
}
}

RenderTexture::RenderTexture(const TextureLayout& layout, Options options) : Texture(layout), options(options) {
    edge = Edge::Clamp;
}
RenderTexture::RenderTexture(int width, int height, PixelFormat format, Options options)
    : RenderTexture(TextureLayout{.format = format, .width = width, .height = height}, options) {}

unsigned RenderTexture::framebuffer(Slice slice) const {
    // Each request counts as a drawing, also those from Clear and Resolve, so the number can rise
    // without a change to the picture.
    ++drawings;
    GpuName& target = targets[slice];
    if (target) return target;
    // The name must be in the map before MakeSampled runs, as that looks it up there.
    target = GpuName::Make(GpuName::Kind::Framebuffer);
    const bool isFlat = shape.shape == TextureShape::Flat;
    const int samples = isFlat ? PossibleSamples(options.samples) : 1;
    if (samples > 1) MakeSampled(samples);
    else AttachTo(target, GL_COLOR_ATTACHMENT0, slice);
    // Depth belongs to the largest size alone; smaller sizes and the slices of other shapes are
    // drawn without.
    if (options.depth && isFlat && slice.mip == 0) {
        depth = MakePlane(shape, DepthFormat(options), samples);
        glNamedFramebufferTexture(target, DepthPlace(options), depth, 0);
    }
    return target;
}

// Flat textures have no layers, so they are attached as a whole; for arrays and cubes the index
// picks the slice or face.
void RenderTexture::AttachTo(unsigned framebuffer, unsigned place, Slice slice) const {
    if (shape.shape == TextureShape::Flat) glNamedFramebufferTexture(framebuffer, place, gpuName(), slice.mip);
    else glNamedFramebufferTextureLayer(framebuffer, place, gpuName(), slice.mip, slice.index);
}

void RenderTexture::MakeSampled(int samples) const {
    sampledColour = MakePlane(shape, OnCard(shape.format).internal, samples);
    glNamedFramebufferTexture(targets[{}], GL_COLOR_ATTACHMENT0, sampledColour, 0);
    // The second framebuffer holds the texture itself. That it exists is the sign, here and below,
    // that there are several samples.
    resolved = GpuName::Make(GpuName::Kind::Framebuffer);
    glNamedFramebufferTexture(resolved, GL_COLOR_ATTACHMENT0, gpuName(), 0);
}

void RenderTexture::Resolve() const {
    if (!resolved) return;
    // A blit is cut by the scissor rectangle too, so one left over from drawing would keep part of
    // the picture old.
    glDisable(GL_SCISSOR_TEST);
    glBlitNamedFramebuffer(framebuffer(), resolved, 0, 0, width(), height(), 0, 0, width(), height(),
                           GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

unsigned RenderTexture::depthName() const {
    // With one sample, the depth that is drawn into can be read directly.
    if (!resolved) return depth;
    if (!plainDepth) {
        // Blitting depth needs the same format on both sides, hence the same options.
        plainDepth = MakePlane(shape, DepthFormat(options), 1);
        glNamedFramebufferTexture(resolved, DepthPlace(options), plainDepth, 0);
    }
    // Copied anew at each call, so the result shows the depth up to now and not what is drawn
    // later.
    glDisable(GL_SCISSOR_TEST);
    glBlitNamedFramebuffer(framebuffer(), resolved, 0, 0, width(), height(), 0, 0, width(), height(),
                           GL_DEPTH_BUFFER_BIT, GL_NEAREST);
    return plainDepth;
}

void RenderTexture::Clear() {
    const glm::vec4 colour = clearColour.Linear();
    // Clearing obeys the scissor and the write masks, so all are opened first. PassState has to
    // forget what it believed to be set.
    glDisable(GL_SCISSOR_TEST);
    glColorMask(true, true, true, true);
    glDepthMask(true);
    PassState::Forget();
    glClearNamedFramebufferfv(framebuffer(), GL_COLOR, 0, &colour.x);
    // Depth starts at 0 and not at the usual 1: a test that lets smaller values pass would draw
    // nothing.
    if (options.depth) glClearNamedFramebufferfi(framebuffer(), GL_DEPTH_STENCIL, 0, 0, 0);
    // Brings the texture to the clear colour as well, in case it is read before anything is drawn.
    Resolve();
}

void RenderTexture::Exchange(RenderTexture& other) {
    assert(shape == other.shape);
    // Only the names change places, no pixels are copied. The framebuffers still hold the old
    // ones, so both sides attach theirs again.
    std::swap(texture, other.texture);
    Attach();
    other.Attach();
}

void RenderTexture::Attach() {
    // The samples still show the picture from before the exchange.
    samplesAreOld = resolved;
    const unsigned owner = resolved ? unsigned(resolved) : framebuffer();
    glNamedFramebufferTexture(owner, GL_COLOR_ATTACHMENT0, gpuName(), 0);
}

void RenderTexture::BindPicture() const {
    samplesAreOld = resolved;
    // Binds the side that holds the texture itself, so what is drawn now needs no Resolve. A
    // Resolve without ContinueDrawing before it would overwrite it with the old samples.
    glBindFramebuffer(GL_FRAMEBUFFER, resolved ? unsigned(resolved) : framebuffer());
}

void RenderTexture::ContinueDrawing() {
    if (!std::exchange(samplesAreOld, false)) return;
    // Reads the texture and draws into the samples; these are different planes, so source and
    // target don't clash.
    FullScreen::Copy(*this, *this);
}

void RenderTexture::MakeMipmaps() { glGenerateTextureMipmap(gpuName()); }

Image RenderTexture::Read() const {
    Image image(width(), height());
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    // The card converts other formats to four bytes a pixel, which is the layout of Image.
    glGetTextureImage(gpuName(), 0, GL_RGBA, GL_UNSIGNED_BYTE, int(image.pixels.size() * 4), image.pixels.data());
    return image;
}

std::vector<glm::vec4> RenderTexture::ReadNumbers(Slice slice) const {
    const int across = std::max(width() >> slice.mip, 1), up = std::max(height() >> slice.mip, 1);
    std::vector<glm::vec4> numbers(std::size_t(across) * up);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    // 16 bytes are the four floats of a pixel; channels that the format lacks are filled in by
    // OpenGL.
    glGetTextureSubImage(gpuName(), slice.mip, 0, 0, slice.index, across, up, 1, GL_RGBA, GL_FLOAT,
                         int(numbers.size() * 16), numbers.data());
    return numbers;
}
