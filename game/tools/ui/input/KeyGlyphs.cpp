/*
 * Builds rich-text tags that show keys as sprites within a text. TextOf takes the stored glyph of
 * an axis or asks OfKey, which picks the gamepad sheet or the keyboard sheet by the range that the
 * key lies in.
 */
#include "game/tools/ui/input/KeyGlyphs.h"

#include <map>

#include "game/tools/ui/input/KeyBinding.h"

namespace {
std::string Tag(const char* sheet, const std::string& name) {
    return std::string("<size=150%><sprite=\"") + sheet + "\" name=\"" + name + "\">";
}

// Keys whose picture has another name than the key
const std::map<int, std::string> keyboardNames = {
    {Key::Return, "Enter"},  {Key::KeypadEnter, "Enter"}, {Key::Comma, "LessThan"},  {Key::Period, "GreaterThan"},
    {Key::LeftBracket, "["}, {Key::RightBracket, "]"},    {Key::Up, "Up"},           {Key::Down, "Down"},
    {Key::Right, "Right"},   {Key::Left, "Left"},         {Key::LeftShift, "Shift"}, {Key::RightShift, "Shift"}};
// Indexed by the distance from Key::Gamepad0, so the order must stay that of the key codes, with
// one entry for each up to Gamepad9.
const char* const gamepadNames[] = {"Button-South",   "Button-East", "Button-West", "Button-North",  "Shoulder-Left",
                                    "Shoulder-Right", "Select",      "Start",       "Stick-L-Press", "Stick-R-Press"};
}

std::string KeyGlyphs::Keyboard(const std::string& name) { return Tag("KeyBoard-Filled", name); }
std::string KeyGlyphs::Gamepad(const std::string& name) { return Tag("Xbox-Filled", name); }

std::string KeyGlyphs::OfKey(int key) {
    if (key >= Key::Gamepad0 && key <= Key::Gamepad9) return Gamepad(gamepadNames[key - Key::Gamepad0]);
    const auto named = keyboardNames.find(key);
    return Keyboard(named != keyboardNames.end() ? named->second : Key::Name(key));
}

std::string KeyGlyphs::TextOf(const KeyBinding& binding) {
    // The display name of an axis is already a finished tag, made in KeyBinding's constructor;
    // without one this part of the text stays empty.
    const std::string key = binding.isAxis ? binding.axisDisplayName.value_or("") : OfKey(binding.key);
    return binding.ctrl ? Keyboard("Ctrl") + " + " + key : key;
}
