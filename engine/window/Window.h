// The game's window with its drawing surface. Without a display it works just the same, unseen.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include <glm/vec2.hpp>

struct Image;
union SDL_Event;

class Window {
public:
    struct Options {
        std::string title = "Zarvo";
        glm::ivec2 size{1920, 1080};
        bool hidden = false;  // no window on the screen, even where there is one
    };
    static void Open(const Options& options);                     // throws with the reason when there is no way to draw
    [[noreturn]] static void RefuseCard(const std::string& why);  // throws what a player can do; the log tells why
    static void Close();
    static void SetIcon(const Image& picture);
    static bool IsOpen();
    static bool IsHidden();

    static glm::ivec2 size();  // pixels
    static void Resize(glm::ivec2 size);
    static void SetFullScreen(bool on, glm::ivec2 size = {0, 0});  // without a size, that of the desktop
    static std::vector<glm::ivec2> ScreenSizes();                  // that full screen can have, smallest first
    static void SetVerticalSync(bool on);

    // Takes in what happened since the last call: size, focus, the wish to quit. Everything goes on to onEvent.
    static void HandleEvents();
    static std::function<void(const SDL_Event&)> onEvent;

    static void ShowProblem(const std::string& text);  // in a box of its own, until it is closed. Needs no open window

    static void Show();  // what was drawn into the window's surface
};
