/*
 * Answers questions about input and the screen from whichever InputDevices `devices` points to,
 * the real ones or a script's. Read() moves those devices on by one frame, and until the next call
 * the answers come from that state.
 */
#include "engine/input/Input.h"

#include <algorithm>

#include "engine/input/ScriptedInput.h"

namespace {
InputDevices* devices = &InputDevices::Real();
bool isTextEdited = false, wasTextEdited = false;  // now; when the frame began
}

InputDevices& InputDevices::Current() { return *devices; }

const std::vector<Touch>& Input::touches() { return devices->touches; }
Vector2 Input::mousePosition() { return devices->now.mouse; }
float Input::wheel() { return devices->now.wheel; }

// The range check comes first, since the bitset's [] doesn't check; 0 is no key.
bool Input::IsHeld(int key) { return key > 0 && key < Key::Count && devices->held[key]; }
bool Input::WentDown(int key) { return key > 0 && key < Key::Count && devices->down[key]; }
bool Input::WentUp(int key) { return key > 0 && key < Key::Count && devices->up[key]; }

float Input::Axis(std::string_view name) {
    const auto& names = InputDevices::axisNames;
    const auto found = std::find(names.begin(), names.end(), name);
    return found == names.end() ? 0 : devices->now.axes[found - names.begin()];
}
const std::vector<std::string>& Input::gamepads() { return devices->now.gamepads; }
const std::string& Input::typed() { return devices->now.typed; }
bool Input::IsTextEdited() { return isTextEdited || wasTextEdited; }
void Input::SetTextEdited(bool edited) { isTextEdited = edited; }
void Input::Read() {
    devices->BeginFrame();
    // Remembered so that a field that stops editing later in this frame still counts until the
    // next Read().
    wasTextEdited = isTextEdited;
}

int Screen::width() { return devices->now.width; }
int Screen::height() { return devices->now.height; }
Rect Screen::safeArea() { return devices->now.safeArea; }

// Scripts can nest, each restoring the devices it found, so they must end in reverse order.
ScriptedInput::ScriptedInput() : before(devices) { devices = this; }
ScriptedInput::~ScriptedInput() { devices = before; }
