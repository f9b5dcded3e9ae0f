// A hidden window, and what its system would tell it.
#pragma once

#include <SDL.h>

#include "engine/input/Input.h"
#include "engine/input/WindowInput.h"
#include "engine/window/Window.h"

// Puts made-up SDL events through the real window code. They wait in SDL's queue until Read
// handles them and makes the next input frame.
class WindowEvents {
public:
    explicit WindowEvents(glm::ivec2 size) {
        Window::Open({.size = size, .hidden = true});
        WindowInput::Start();
    }
    ~WindowEvents() {
        LoseFocus();
        // Fingers still down would reach into the next test. The loss of focus cancels them, the
        // first read shows that, and the second drops them. The handler has to stay until then.
        Read(), Read();
        Window::onEvent = nullptr;
    }

    void Finger(SDL_EventType type, SDL_FingerID finger, Vector2 place) {  // shares of the window, from the upper left
        SDL_Event event{.type = Uint32(type)};
        event.tfinger.touchId = 5;
        event.tfinger.fingerId = finger;
        event.tfinger.x = place.x;
        event.tfinger.y = place.y;
        SDL_PushEvent(&event);
    }
    void LoseFocus() {
        SDL_Event event{.type = SDL_WINDOWEVENT};
        event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
        SDL_PushEvent(&event);
    }
    static void Read() {
        Window::HandleEvents();
        Input::Read();
    }
};
