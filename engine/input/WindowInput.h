// Passes on to the devices what the window hears of fingers, mouse, keys and gamepads.
#pragma once

#include <string>

namespace WindowInput {
void Start();  // from now on, as long as the window is open

std::string Clipboard();
void SetClipboard(const std::string& text);
}
