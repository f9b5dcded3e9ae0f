// Passes on to the devices what the window hears of fingers, mouse, keys and gamepads.
#pragma once

#include <string>

#include "engine/math/Rect.h"

namespace WindowInput {
void Start();  // from now on, as long as the window is open

// Keys write text, with dead keys and input methods, between these two only. Phones show their keyboard.
void BeginTyping();
void EndTyping();
void ShowField(const Rect& pixels);  // where it is written: input methods open beside it

std::string Clipboard();
void SetClipboard(const std::string& text);
}
