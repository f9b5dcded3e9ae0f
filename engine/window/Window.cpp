#include "engine/window/Window.h"

#include <SDL.h>

#include <cstdlib>
#include <stdexcept>
#include <utility>

#include <dlfcn.h>

#include "engine/files/SafeWriter.h"
#include "engine/frame/Frame.h"
#include "engine/graphics/textures/Image.h"
#include "engine/log/Log.h"
#include "engine/tasks/Task.h"

std::function<void(const SDL_Event&)> Window::onEvent;

namespace {
SDL_Window* window = nullptr;
SDL_GLContext context = nullptr;
glm::ivec2 pixels{1920, 1080};
bool isHidden = false;
SDL_DisplayMode desktop{};  // as it was found; SDL takes a mode that it has set itself for the desktop's

[[noreturn]] void Fail(const std::string& what) { throw std::runtime_error(what + ": " + SDL_GetError()); }

bool StartVideo(bool hidden) {
    if (hidden) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) {
        const std::string driver = SDL_GetCurrentVideoDriver();  // without a display it may pick one that shows nothing
        return hidden || driver == "offscreen" || driver == "dummy";
    }
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");  // no display here
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) Fail("No way to draw");
    return true;
}

// As much of it as the screen has room for
glm::ivec2 OnScreen(glm::ivec2 size) {
    SDL_Rect room;
    if (isHidden || SDL_GetDisplayUsableBounds(0, &room) != 0 || room.w <= 0 || room.h <= 0) return size;
    return glm::min(size, glm::ivec2(room.w, room.h));
}

// Dense screens have more pixels than the window was asked to have.
void CountPixels() {
    if (!isHidden) SDL_GL_GetDrawableSize(window, &pixels.x, &pixels.y);
}

void AskForSurface() {
    const std::pair<SDL_GLattr, int> wishes[] = {{SDL_GL_CONTEXT_MAJOR_VERSION, 4},
                                                 {SDL_GL_CONTEXT_MINOR_VERSION, 5},
                                                 {SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE},
                                                 {SDL_GL_DEPTH_SIZE, 0},
                                                 {SDL_GL_FRAMEBUFFER_SRGB_CAPABLE, 0}};
    for (const auto& [attribute, value] : wishes) SDL_GL_SetAttribute(attribute, value);
}

// A logout or a crash of the display may take it away at any moment. The X library would end the program there and
// then; now it is left as if its window was closed, and nothing is torn down that would ask for the display again.
int SaveAndEnd(void*) {
    static bool isTold = false;  // again by whoever still draws while he saves
    if (!std::exchange(isTold, true)) {
        Log::Error("The display is gone");
        Frame::AskToQuit();
    }
    Tasks::FinishWork();
    SafeWriter::Finish();
    std::_Exit(1);
}

void OutliveDisplay() {
    void* x11 = dlopen("libX11.so.6", RTLD_LAZY | RTLD_NOLOAD);  // not there: another kind of display
    using Listen = void (*)(int (*)(void*));
    if (const auto listen = x11 ? reinterpret_cast<Listen>(dlsym(x11, "XSetIOErrorHandler")) : nullptr)
        listen(SaveAndEnd);
}
}

void Window::Open(const Options& options) {
    if (window) return Resize(options.size);
    isHidden = StartVideo(options.hidden);
    AskForSurface();
    SDL_GetDesktopDisplayMode(0, &desktop);
    pixels = OnScreen(options.size);
    const unsigned flags =
        SDL_WINDOW_OPENGL | (isHidden ? SDL_WINDOW_HIDDEN : SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, pixels.x, pixels.y,
                              flags);
    if (!window) Fail("No window");
    context = SDL_GL_CreateContext(window);
    if (!context) RefuseCard(SDL_GetError());
    CountPixels();
    if (!isHidden) OutliveDisplay();
}

void Window::RefuseCard(const std::string& why) {
    Log::Error("The graphics card won't do: " + why);
    throw std::runtime_error("This game needs a graphics card with OpenGL 4.5. A newer driver may bring it.");
}

void Window::ShowProblem(const std::string& text) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Zarvo", text.c_str(), nullptr);
}

void Window::Close() {
    if (!window) return;
    if (!isHidden) SetFullScreen(false);
    SDL_GL_DeleteContext(context);
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    window = nullptr;
}

void Window::SetIcon(const Image& picture) {
    std::vector<glm::u8vec4> rows;  // the highest first
    for (int y = picture.height - 1; y >= 0; --y)
        rows.insert(rows.end(), &picture.At(0, y), &picture.At(0, y) + picture.width);
    SDL_Surface* icon = SDL_CreateRGBSurfaceWithFormatFrom(rows.data(), picture.width, picture.height, 32,
                                                           picture.width * 4, SDL_PIXELFORMAT_RGBA32);
    if (!icon) return;
    SDL_SetWindowIcon(window, icon);  // copies it
    SDL_FreeSurface(icon);
}

bool Window::IsOpen() { return window; }
bool Window::IsHidden() { return isHidden; }
glm::ivec2 Window::size() { return pixels; }

void Window::Resize(glm::ivec2 size) {
    pixels = OnScreen(glm::max(size, 1));
    if (isHidden) return;
    SDL_SetWindowSize(window, pixels.x, pixels.y);
    SDL_SetWindowPosition(window, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED);
    CountPixels();
}

void Window::SetFullScreen(bool on, glm::ivec2 size) {
    SDL_DisplayMode mode = desktop;
    const bool isDesktop = size.x <= 0 || (size.x == mode.w && size.y == mode.h);
    if (on && !isDesktop) {
        mode.w = size.x;
        mode.h = size.y;
    }
    SDL_SetWindowDisplayMode(window, &mode);
    SDL_PumpEvents();  // leaving full screen means the last mode that was reported
    const unsigned wanted = isDesktop ? SDL_WINDOW_FULLSCREEN_DESKTOP : SDL_WINDOW_FULLSCREEN;
    SDL_SetWindowFullscreen(window, on ? wanted : 0);
}

std::vector<glm::ivec2> Window::ScreenSizes() {
    std::vector<glm::ivec2> sizes;
    for (int i = SDL_GetNumDisplayModes(0) - 1; i >= 0; --i) {
        SDL_DisplayMode mode;
        if (SDL_GetDisplayMode(0, i, &mode) != 0 || mode.w <= 0) continue;  // no screen: one of 0 × 0
        if (sizes.empty() || sizes.back() != glm::ivec2(mode.w, mode.h)) sizes.emplace_back(mode.w, mode.h);
    }
    return sizes;
}

void Window::SetVerticalSync(bool on) { SDL_GL_SetSwapInterval(on); }

namespace {
// Nobody sees a minimised window: the game goes on, its pictures rest.
void HeedVisibility(int event) {
    if (event == SDL_WINDOWEVENT_MINIMIZED || event == SDL_WINDOWEVENT_HIDDEN) Frame::drawing = false;
    if (event == SDL_WINDOWEVENT_RESTORED || event == SDL_WINDOWEVENT_SHOWN) Frame::drawing = true;
}
}

void Window::HandleEvents() {
    SDL_Event event;
    while (window && SDL_PollEvent(&event)) {
        if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) CountPixels();
        if (event.type == SDL_WINDOWEVENT && !isHidden) HeedVisibility(event.window.event);
        if (onEvent) onEvent(event);
        if (event.type == SDL_QUIT) Frame::AskToQuit();
    }
}

void Window::Show() {
    if (!isHidden) SDL_GL_SwapWindow(window);
}
