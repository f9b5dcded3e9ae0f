/*
 * Manages a texture together with the framebuffers for drawing into it, which are made at the
 * first call of framebuffer(). With several samples, drawing goes into a separate plane, and
 * Resolve must bring it into the texture before that is sampled or read. With one sample, drawing
 * goes straight into the texture.
 */
#include "engine/graphics/RenderTexture.h"

#include "engine/graphics/drawing/Formats.h"
#include "engine/graphics/drawing/PassState.h"

namespace {
GpuName MakePlane(const TextureLayout& layout, GLenum format, int samples) {
    unsigned name;
    glCreateTextures(samples > 1 ? GL_TEXTURE_2D_MULTISAMPLE : GL_TEXTURE_2D, 1, &name);
    // OpenGL wants the same sample count and the same fixed sample places for all attachments of a
    // framebuffer, so colour and depth both come from here.
    if (samples > 1) glTextureStorage2DMultisample(name, samples, format, layout.width, layout.height, GL_TRUE);
    else glTextureStorage2D(name, 1, format, layout.width, layout.height);
    return {GpuName::Kind::Texture, name};
}
int PossibleSamples(int wanted) {
    // Stays 1 if the query gives no answer. Where the card can do 4, a wish for 8 gives 4, and a
    // wish for 0 gives 1.
    int most = 1;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    return std::clamp(wanted, 1, most);
}
}

RenderTexture::RenderTexture(const TextureLayout& layout, Options options) : Texture(layout), options(options) {
    edge = Edge::Clamp;
}
RenderTexture::RenderTexture(int width, int height, PixelFormat format, Options options)
    : RenderTexture(TextureLayout{.format = format, .width = width, .height = height}, options) {}

unsigned RenderTexture::framebuffer() const {
    // The members are mutable so that this const method can fill them in once; later calls return
    // here.
    if (target) return target;
    target = GpuName::Make(GpuName::Kind::Framebuffer);
    const int samples = PossibleSamples(options.samples);
    if (samples > 1) {
        sampledColour = MakePlane(shape, OnCard(shape.format).internal, samples);
        resolved = GpuName::Make(GpuName::Kind::Framebuffer);
        glNamedFramebufferTexture(resolved, GL_COLOR_ATTACHMENT0, gpuName(), 0);
    }
    glNamedFramebufferTexture(target, GL_COLOR_ATTACHMENT0, samples > 1 ? unsigned(sampledColour) : gpuName(), 0);
    if (options.depth) {
        depth = MakePlane(shape, GL_DEPTH32F_STENCIL8, samples);
        glNamedFramebufferTexture(target, GL_DEPTH_STENCIL_ATTACHMENT, depth, 0);
    }
    return target;
}

void RenderTexture::Resolve() const {
    // There is a second framebuffer only with several samples; otherwise the texture already has
    // the picture.
    if (!resolved) return;
    glDisable(GL_SCISSOR_TEST);
    glBlitNamedFramebuffer(target, resolved, 0, 0, width(), height(), 0, 0, width(), height(), GL_COLOR_BUFFER_BIT,
                           GL_NEAREST);
}

void RenderTexture::Clear() {
    const glm::vec4 colour = clearColour.Linear();
    // Clearing obeys the scissor and the write masks, so leftovers of either would leave parts
    // uncleared. PassState is told to forget because these are set here directly.
    glDisable(GL_SCISSOR_TEST);
    glColorMask(true, true, true, true);
    glDepthMask(true);
    PassState::Forget();
    glClearNamedFramebufferfv(framebuffer(), GL_COLOR, 0, &colour.x);
    // Depth starts at 0 instead of the usual 1, so a larger depth must mean nearer. Using target
    // directly is fine as framebuffer() has just made it.
    if (options.depth) glClearNamedFramebufferfi(target, GL_DEPTH_STENCIL, 0, 0, 0);
    Resolve();
}

Image RenderTexture::Read() const {
    Image image(width(), height());
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    // Reads the texture, not the sampled plane, at 4 bytes a pixel.
    glGetTextureImage(gpuName(), 0, GL_RGBA, GL_UNSIGNED_BYTE, int(image.pixels.size() * 4), image.pixels.data());
    return image;
}

std::vector<glm::vec4> RenderTexture::ReadNumbers(int slice, int mip) const {
    // Each mip halves the size, but no side falls below 1: a 64 x 16 texture at mip 5 is 2 x 1.
    const int across = std::max(width() >> mip, 1), up = std::max(height() >> mip, 1);
    std::vector<glm::vec4> numbers(std::size_t(across) * up);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glGetTextureSubImage(gpuName(), mip, 0, 0, slice, across, up, 1, GL_RGBA, GL_FLOAT, int(numbers.size() * 16),
                         numbers.data());
    return numbers;
}
