// Fingers, mouse, keys and gamepads as they report between two frames.
// A key or finger that goes down and up again within a frame still gets a frame for each, and a mouse button the place
// where it was pressed or let go, though the mouse has moved on since.
#pragma once

#include <array>
#include <bitset>

#include "engine/input/Input.h"

class InputDevices {
public:
    // The real ones. The window reports to them.
    static InputDevices& Real();
    static InputDevices& Current();  // or those of a script

    void SetKey(int key, bool down);  // mouse and gamepad buttons too
    void MoveMouse(Vector2 pixels);
    void TurnWheel(float notches);
    void Touch(int finger, Vector2 pixels);  // puts it down, then moves it
    void Lift(int finger, bool cancelled = false);
    void SetAxis(std::string_view name, float value);
    void Type(std::string_view text);
    void Connect(const std::string& gamepad);
    void Disconnect(const std::string& gamepad);  // lets go of its buttons and sticks
    void Resize(int width, int height);
    void Resize(int width, int height, const Rect& safeArea);
    void ReleaseAll();                                      // the window lost the keyboard
    void PressNow(int key) { down.set(std::size_t(key)); }  // as if it had gone down in this frame

    static constexpr std::array<std::string_view, 7> axisNames{
        "Horizontal", "Vertical", "Horizontal2", "Vertical2", "Horizontal D-Pad", "Vertical D-Pad", "Roll"};

private:
    friend class Input;
    friend class Screen;
    struct KeyChange {
        int key;
        bool down;
        Vector2 mouse;  // where it was
    };
    struct Report {
        Vector2 mouse{};
        float wheel = 0;
        std::array<float, 7> axes{};
        std::string typed;
        std::vector<std::string> gamepads;
        int width = 1920, height = 1080;
        Rect safeArea{0, 0, 1920, 1080};
    };
    void BeginFrame();
    void TakeKeys();
    void TakeTouches();

    // What readers see
    Report now;
    std::vector<::Touch> touches;
    std::bitset<Key::Count> held, down, up;

    // What has been reported since
    Report next;
    std::vector<KeyChange> keyChanges;
    std::vector<::Touch> touchChanges;
};
