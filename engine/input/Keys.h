// Keys, mouse buttons and gamepad buttons share one row of numbers. Files save them: they never change.
#pragma once

#include <string>

namespace Key {
enum : int {
    None = 0,
    Backspace = 8,
    Tab = 9,
    Return = 13,
    Escape = 27,
    Space = 32,
    Comma = 44,
    Period = 46,
    Digit0 = 48,  // to 57; other printed keys have the number of their character too
    LeftBracket = 91,
    RightBracket = 93,
    A = 97,  // to Z
    C = 99,
    V = 118,
    X = 120,
    Z = 122,
    Delete = 127,
    Keypad0 = 256,  // to 265
    KeypadPeriod = 266,
    KeypadDivide,
    KeypadMultiply,
    KeypadMinus,
    KeypadPlus,
    KeypadEnter = 271,
    Up = 273,
    Down,
    Right,
    Left,
    Insert,
    Home,
    End,
    PageUp,
    PageDown,
    F1 = 282,  // to F12
    F5 = 286,
    F9 = 290,
    F12 = 293,
    CapsLock = 301,
    RightShift = 303,
    LeftShift,
    RightControl,
    LeftControl,
    RightAlt,
    LeftAlt,
    RightSystem = 309,
    LeftSystem = 310,
    Print = 316,
    Pause = 319,
    Menu = 320,
    MouseLeft = 323,
    MouseRight = 324,
    Gamepad0 = 330,  // bottom, right, left, top, left shoulder, right shoulder, select, start,
    Gamepad9 = 339,  // left stick, right stick
    Count = 340
};

std::string Name(int key);        // "W", "F5", "LeftControl"; "" for a number without a key
int Find(std::string_view name);  // 0 when there is none
}
