// What all devices did in this frame. Whoever asks within one frame gets the same answers.
// Positions are pixels from the bottom left corner of the screen.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/input/Keys.h"
#include "engine/math/Rect.h"

class InputDevices;

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

struct Touch {
    int id;
    TouchPhase phase;
    Vector2 position;
};

class Input {
public:
    static const std::vector<Touch>& touches();  // on touch screens
    static Vector2 mousePosition();
    static float wheel();  // notches, forward is positive

    // Keys, mouse buttons and gamepad buttons: see engine/input/Keys.h
    static bool IsHeld(int key);
    static bool WentDown(int key);
    static bool WentUp(int key);

    // -1 to 1: "Horizontal", "Vertical" (left stick), "Horizontal2", "Vertical2" (right stick),
    // "Horizontal D-Pad", "Vertical D-Pad", "Roll" (triggers, left is negative)
    static float Axis(std::string_view name);
    static const std::vector<std::string>& gamepads();  // names of those that are connected

    // Typing. While a text field is edited, key bindings keep still.
    static const std::string& typed();
    static bool IsTextEdited();              // true to the end of the frame in which the editing ends
    static void SetTextEdited(bool edited);  // by the field

    // Once a frame, first of all.
    static void Read();
};

// The window, or the whole screen of a phone.
class Screen {
public:
    static int width();
    static int height();
    static Rect safeArea();  // pixels that no corner, camera or system bar covers
    static bool IsPortrait() { return width() < height(); }

    enum class Orientation { Portrait = 1, LandscapeLeft = 3, Automatic = 5 };
    static void Request(Orientation) {}  // a desktop window stays as it is
};
