// The graphics layer as a whole: starts it, holds what all shaders share, and draws the frame.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/graphics/shaders/PropertyBlock.h"

class RenderTexture;

class Graphics {
public:
    // Needs an open window (engine/window/Window.h), seen or not. Takes its place in the frame.
    // Calling it again only does the latter.
    static void Start();
    static void Stop();
    static bool IsRunning();
    static std::string CardName();

    // For every shader that knows the name
    static PropertyBlock globals;
    static void SetKeyword(std::string_view keyword, bool on = true);
    static bool HasKeyword(std::string_view keyword);

    // The finished picture, interface included, as the player sees it. Read() it for a screenshot.
    static RenderTexture& Screen();
    // What cameras without a target of their own draw into: linear light, not limited to 1.
    static RenderTexture& Picture();
    static void DrawFrame();
    static inline bool isCovered = false;  // the interface hides the whole picture: cameras rest
    static void WaitForCard();             // until everything asked for so far is drawn

private:
    static void DrawCameras();
};
