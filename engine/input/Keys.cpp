/*
 * Keeps one table from key numbers to the texts that stand for them and answers in both
 * directions. The table is built at the first question and stays unchanged after that. Name looks
 * a number up directly, while Find walks the table in order of number and compares texts.
 */
#include "engine/input/Keys.h"

#include <map>

namespace {
std::map<int, std::string> MakeNames() {
    std::map<int, std::string> names{{Key::Backspace, "Backspace"},
                                     {Key::Tab, "Tab"},
                                     {Key::Return, "Return"},
                                     {Key::Escape, "Escape"},
                                     {Key::Space, "Space"},
                                     {Key::Delete, "Delete"},
                                     {Key::KeypadPeriod, "Keypad."},
                                     {Key::KeypadDivide, "Keypad/"},
                                     {Key::KeypadMultiply, "Keypad*"},
                                     {Key::KeypadMinus, "Keypad-"},
                                     {Key::KeypadPlus, "Keypad+"},
                                     {Key::KeypadEnter, "KeypadEnter"},
                                     {Key::Up, "Up"},
                                     {Key::Down, "Down"},
                                     {Key::Right, "Right"},
                                     {Key::Left, "Left"},
                                     {Key::Insert, "Insert"},
                                     {Key::Home, "Home"},
                                     {Key::End, "End"},
                                     {Key::PageUp, "PageUp"},
                                     {Key::PageDown, "PageDown"},
                                     {Key::CapsLock, "CapsLock"},
                                     {Key::RightShift, "RightShift"},
                                     {Key::LeftShift, "LeftShift"},
                                     {Key::RightControl, "RightControl"},
                                     {Key::LeftControl, "LeftControl"},
                                     {Key::RightAlt, "RightAlt"},
                                     {Key::LeftAlt, "LeftAlt"},
                                     {Key::RightSystem, "RightSystem"},
                                     {Key::LeftSystem, "LeftSystem"},
                                     {Key::Print, "Print"},
                                     {Key::Pause, "Pause"},
                                     {Key::Menu, "Menu"},
                                     {Key::MouseLeft, "MouseLeft"},
                                     {Key::MouseRight, "MouseRight"}};
    // Printed keys carry the number of their character, letters that of the small one but the name
    // of the capital: 119 is 'w', and 119 - 32 = 87 makes it "W". The capitals' own numbers, 65 to
    // 90, get no entry, so each letter has one number.
    for (char c = 33; c < 127; ++c)
        if (c < 'A' || c > 'Z') names[c] = std::string(1, c >= 'a' && c <= 'z' ? char(c - 32) : c);
    // The upper half of Latin-1, written as two bytes of UTF-8: 0xe9 gives 0xc0 | 3 = 0xc3 and
    // 0x80 | 0x29 = 0xa9, which is "é".
    for (int c = 0xa1; c < 0x100; ++c) names[c] = {char(0xc0 | c >> 6), char(0x80 | (c & 0x3f))};  // "Ö", "é"
    for (int i = 0; i < 10; ++i) {
        names[Key::Keypad0 + i] = "Keypad" + std::to_string(i);
        names[Key::Gamepad0 + i] = "Gamepad" + std::to_string(i);
    }
    // Numbers count from 0 but names from 1: F5 is 282 + 4 = 286.
    for (int i = 0; i < 12; ++i) names[Key::F1 + i] = "F" + std::to_string(i + 1);
    return names;
}

const std::map<int, std::string>& Names() {
    // Made once, so the reference and the iterators that the lookups hold stay valid.
    static const auto names = MakeNames();
    return names;
}
}

std::string Key::Name(int key) {
    const auto found = Names().find(key);
    return found == Names().end() ? "" : found->second;
}

// Compares exactly, capitals included: "W" gives 119, "w" gives None.
int Key::Find(std::string_view name) {
    for (const auto& [key, known] : Names())
        if (known == name) return key;
    return None;
}
