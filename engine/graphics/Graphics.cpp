/*
 * Carries each frame from the cameras to the window. Start puts DrawFrame into the frame's
 * services; from then on the cameras draw into the shared Picture(), the result reaches Screen(),
 * the overlay is laid over it and the whole is copied to the window. The camera step is left out
 * while the interface covers everything or the still scene can be shown again. Both pictures are
 * made on first use and replaced when they no longer fit, so don't keep a reference to one across
 * frames.
 */
#include "engine/graphics/Graphics.h"

#include <epoxy/gl.h>

#include <set>

#include "engine/frame/Frame.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/DrawCounts.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/drawing/SceneDrawing.h"
#include "engine/graphics/drawing/StillScene.h"
#include "engine/graphics/effects/EdgeSmoothing.h"
#include "engine/graphics/effects/Overlay.h"
#include "engine/graphics/shaders/Programs.h"
#include "engine/graphics/textures/ReadBack.h"
#include "engine/graphics/textures/TemporaryTexture.h"
#include "engine/log/Log.h"
#include "engine/window/Window.h"

PropertyBlock Graphics::globals;

namespace {
bool running = false;
// The open comparison std::less<> lets a string_view be looked up without building a string first.
std::set<std::string, std::less<>> keywords;
std::unique_ptr<RenderTexture> picture, screen;
StillScene still;

void PrepareCard() {
    int buffers = 0;  // smoke, plants and re-entry need some; no version promises them
    glGetIntegerv(GL_MAX_VERTEX_SHADER_STORAGE_BLOCKS, &buffers);
    if (buffers < 2) Window::RefuseCard("corners read " + std::to_string(buffers) + " buffers, not 2");
    // Depth in clip space runs from 0 to 1 instead of OpenGL's usual -1 to 1, so projection
    // matrices must be made for that range.
    glClipControl(GL_LOWER_LEFT, GL_ZERO_TO_ONE);
    glEnable(GL_FRAMEBUFFER_SRGB);
    glEnable(GL_TEXTURE_CUBE_MAP_SEAMLESS);
    glVertexAttrib4f(2, 1, 1, 1, 1);  // meshes without colours are white
}

// The window's own surface takes colours as they are.
void ShowOnWindow() {
    if (Window::IsHidden()) return;
    const glm::ivec2 size = Window::size();
    glDisable(GL_FRAMEBUFFER_SRGB);
    // A scissor left over from earlier drawing would cut the blit too.
    glDisable(GL_SCISSOR_TEST);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);  // some drivers notice a new size only then
    glBlitNamedFramebuffer(screen->framebuffer(), 0, 0, 0, size.x, size.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT,
                           GL_NEAREST);
    glEnable(GL_FRAMEBUFFER_SRGB);
    Window::Show();
}
}

void Graphics::Start() {
    Frame::services.draw = DrawFrame;
    Frame::services.reportReadBacks = [] {  // in each frame, drawn or not
        GpuName::ForgetEnded();
        ReadBack::Report();
    };
    if (running) return;
    running = true;
    PrepareCard();
    const std::string card = Graphics::CardName();
    Log::Info("Drawing with " + card);
    // The name need only occur somewhere in the card's: "llvmpipe (LLVM, 256 bits)" turns hasCard
    // off. This must come before the next step, which hands the answer to the shader programs.
    for (const char* name : {"llvmpipe", "softpipe", "SwiftShader"})
        if (card.find(name) != std::string::npos) Quality::hasCard = false;
    Programs::forCard = Quality::hasCard;
}

void Graphics::Stop() {
    ReadBack::Finish();  // a save may still wait for its picture
    running = false;
    picture.reset();
    screen.reset();
    still = {};
    // Comes after the resets, so that whatever the dropped pictures gave up is included.
    GpuName::ForgetEnded();
}

bool Graphics::IsRunning() { return running; }

std::string Graphics::CardName() { return reinterpret_cast<const char*>(glGetString(GL_RENDERER)); }

void Graphics::SetKeyword(std::string_view keyword, bool on) {
    if (on) keywords.emplace(keyword);
    else if (const auto found = keywords.find(keyword); found != keywords.end()) keywords.erase(found);
}
bool Graphics::HasKeyword(std::string_view keyword) { return keywords.contains(keyword); }

RenderTexture& Graphics::Screen() {
    const glm::ivec2 size = Window::size();
    if (!screen || screen->width() != size.x || screen->height() != size.y)
        screen = std::make_unique<RenderTexture>(size.x, size.y);
    return *screen;
}

// Only openings want one: from the first on.
static bool WantsStencil(const RenderTexture* before) {
    // Once the picture has a stencil it keeps it, or each opening that closes and opens again
    // would have the picture rebuilt.
    return (before && before->options.stencil) ||
           std::ranges::any_of(Camera::All(), [](const Camera* camera) { return camera->opening.IsOpen(); });
}

RenderTexture& Graphics::Picture() {
    // Adding 0.5 before the cut to whole numbers rounds: 1366 x 768 at a scale of 0.75 gives 1025
    // x 576. The lower limit of 1 keeps a tiny window or scale from asking for an empty texture.
    const glm::ivec2 size = glm::max(glm::ivec2(glm::dvec2(Window::size()) * Quality::renderScale + 0.5), 1);
    const int samples = Quality::hasCard ? Quality::samples : 1;
    const bool stencil = WantsStencil(picture.get());
    if (!picture || picture->width() != size.x || picture->height() != size.y || picture->options.samples != samples ||
        picture->options.stencil != stencil)
        picture = std::make_unique<RenderTexture>(size.x, size.y, PixelFormat::Rgba16F,
                                                  RenderTexture::Options{.samples = samples, .stencil = stencil});
    return *picture;
}

void Graphics::WaitForCard() { glFinish(); }

void Graphics::DrawFrame() {
    DrawCounts::now = {};
    TemporaryTexture::ForgetUnused();
    if (!isCovered && !still.ShowAgain()) {
        DrawCameras();
        // Only after the cameras have really drawn, and before this frame's interface is added.
        still.Keep();
    }
    Overlay::BeginFrame();
    if (Overlay::draw) Overlay::draw();
    ShowOnWindow();
}

// The last camera's effects put the picture on the screen; without any, it is copied.
void Graphics::DrawCameras() {
    const std::vector<Camera*> cameras = Camera::All();
    // The first camera clears the picture itself if its setting is at most Colour, which relies on
    // the order of CameraClear. If it has a target of its own, its clearing doesn't reach the
    // shared picture. The check for an empty list must stay first, as front() needs a camera.
    if (cameras.empty() || cameras.front()->clear > CameraClear::Colour || cameras.front()->target) Picture().Clear();
    Camera* last = nullptr;
    for (Camera* camera : cameras)
        if (!camera->target) last = camera;
    bool finished = false;
    for (Camera* camera : cameras) {
        // True for a camera that shares the picture with a later one, so the picture isn't
        // complete after it.
        SceneDrawing::isContinued = !camera->target && camera != last;
        // The |= calls Draw for each camera even when finished is already true; a short-circuiting
        // || would skip the rest. Only the last camera without a target gets the screen.
        finished |= camera->Draw(camera == last ? &Screen() : nullptr);
    }
    SceneDrawing::isContinued = false;
    if (!finished) FullScreen::Copy(Picture(), Screen());
    // Without a card the picture has one sample, whatever Quality asks for, so edges are smoothed
    // afterwards on the finished screen.
    if (!Quality::hasCard && Quality::samples > 1) SmoothEdges(Screen());
}
