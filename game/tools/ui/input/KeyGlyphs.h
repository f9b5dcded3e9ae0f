// Keys and gamepad buttons as pictures inside texts.
#pragma once

#include <string>

class KeyBinding;

class KeyGlyphs {
public:
    static std::string TextOf(const KeyBinding& binding);  // "Ctrl + D", each key a picture
    static std::string OfKey(int key);

    // By the name of the picture
    static std::string Keyboard(const std::string& name);
    static std::string Gamepad(const std::string& name);
};
