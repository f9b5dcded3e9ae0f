#include "engine/graphics/Graphics.h"

#include <epoxy/gl.h>

#include <set>

#include "engine/frame/Frame.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/Overlay.h"
#include "engine/graphics/ReadBack.h"
#include "engine/graphics/TemporaryTexture.h"
#include "engine/log/Log.h"
#include "engine/window/Window.h"

PropertyBlock Graphics::globals;

namespace {
bool running = false;
std::set<std::string, std::less<>> keywords;
std::unique_ptr<RenderTexture> picture, screen;

void PrepareCard() {
    glClipControl(GL_LOWER_LEFT, GL_ZERO_TO_ONE);
    glEnable(GL_FRAMEBUFFER_SRGB);
    glEnable(GL_TEXTURE_CUBE_MAP_SEAMLESS);
    glVertexAttrib4f(2, 1, 1, 1, 1);  // meshes without colours are white
}

void FitTo(glm::ivec2 size) {
    if (screen && screen->width() == size.x && screen->height() == size.y) return;
    picture = std::make_unique<RenderTexture>(size.x, size.y, PixelFormat::Rgba16F, RenderTexture::Options{true, 4});
    screen = std::make_unique<RenderTexture>(size.x, size.y);
}
}

void Graphics::Start() {
    Frame::services.draw = DrawFrame;
    Frame::services.reportReadBacks = ReadBack::Report;
    if (running) return;
    running = true;
    PrepareCard();
    Log::Info("Drawing with " + std::string(reinterpret_cast<const char*>(glGetString(GL_RENDERER))));
}

void Graphics::Stop() {
    running = false;
    picture.reset();
    screen.reset();
    GpuName::ForgetEnded();
}

bool Graphics::IsRunning() { return running; }

void Graphics::SetKeyword(std::string_view keyword, bool on) {
    if (on) keywords.emplace(keyword);
    else if (const auto found = keywords.find(keyword); found != keywords.end()) keywords.erase(found);
}
bool Graphics::HasKeyword(std::string_view keyword) { return keywords.contains(keyword); }

RenderTexture& Graphics::Screen() {
    FitTo(Window::size());
    return *screen;
}

RenderTexture& Graphics::Picture() {
    FitTo(Window::size());
    return *picture;
}

void Graphics::DrawFrame() {
    GpuName::ForgetEnded();
    TemporaryTexture::ForgetUnused();
    Picture().Clear();
    for (Camera* camera : std::vector(Camera::All())) camera->Render();
    FullScreen::Copy(*picture, *screen);
    if (Overlay::draw) Overlay::draw();
    Window::Show();
}
