/*
 * Passes a web address to the system through SDL, after checking its beginning and that a visible
 * window exists.
 */
#include "engine/http/OpenLink.h"

#include <SDL.h>

#include "engine/log/Log.h"
#include "engine/window/Window.h"

namespace {
bool BeginsWith(const std::string& text, const std::string& start) {
    return SDL_strncasecmp(text.c_str(), start.c_str(), start.size()) == 0;
}
}

void OpenLink(const std::string& address) {
    if (!BeginsWith(address, "http://") && !BeginsWith(address, "https://"))
        return Log::Warning("This link leads to no web page: " + address);
    Log::Info("Link: " + address);
    if (!Window::IsOpen() || Window::IsHidden()) return;
    if (SDL_OpenURL(address.c_str()) != 0) Log::Error(address + ": " + SDL_GetError());
}
