/*
 * Turns SDL's events into calls on the real input devices. Start sets Hear as the window's
 * listener, and from then on Hear translates keys and buttons into the game's numbers, places into
 * pixels from the lower left, and sticks into named axes. Two maps last between events: the
 * fingers that are down and the gamepads that are open, both found by SDL's ids. The other
 * functions hand text entry and the clipboard to SDL.
 */
#include "engine/input/WindowInput.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/input/InputDevices.h"
#include "engine/window/Window.h"

namespace {
// Our numbers of printed keys are those of their characters, as the window's are.
int KeyOf(const SDL_Keysym& key) {
    const SDL_Keycode code = key.sym;
    static const std::map<SDL_Keycode, int> others{{SDLK_KP_PERIOD, Key::KeypadPeriod},
                                                   {SDLK_KP_DIVIDE, Key::KeypadDivide},
                                                   {SDLK_KP_MULTIPLY, Key::KeypadMultiply},
                                                   {SDLK_KP_MINUS, Key::KeypadMinus},
                                                   {SDLK_KP_PLUS, Key::KeypadPlus},
                                                   {SDLK_KP_ENTER, Key::KeypadEnter},
                                                   {SDLK_KP_0, Key::Keypad0},
                                                   {SDLK_UP, Key::Up},
                                                   {SDLK_DOWN, Key::Down},
                                                   {SDLK_RIGHT, Key::Right},
                                                   {SDLK_LEFT, Key::Left},
                                                   {SDLK_INSERT, Key::Insert},
                                                   {SDLK_HOME, Key::Home},
                                                   {SDLK_END, Key::End},
                                                   {SDLK_PAGEUP, Key::PageUp},
                                                   {SDLK_PAGEDOWN, Key::PageDown},
                                                   {SDLK_CAPSLOCK, Key::CapsLock},
                                                   {SDLK_RSHIFT, Key::RightShift},
                                                   {SDLK_LSHIFT, Key::LeftShift},
                                                   {SDLK_RCTRL, Key::RightControl},
                                                   {SDLK_LCTRL, Key::LeftControl},
                                                   {SDLK_RALT, Key::RightAlt},
                                                   {SDLK_LALT, Key::LeftAlt},
                                                   {SDLK_RGUI, Key::RightSystem},
                                                   {SDLK_LGUI, Key::LeftSystem},
                                                   {SDLK_PRINTSCREEN, Key::Print},
                                                   {SDLK_PAUSE, Key::Pause},
                                                   {SDLK_APPLICATION, Key::Menu}};
    // The character comes first, so a Latin layout is followed as it is labelled. Only codes
    // outside 1 to 255 go on to the steps below.
    if (code > 0 && code < 256) return code;
    // SDL numbers F1 to F12 in a row, as Key does: F5 gives 282 + 4 = 286.
    if (code >= SDLK_F1 && code <= SDLK_F12) return Key::F1 + int(code - SDLK_F1);
    // SDL puts the keypad's 0 after its 9, so 0 stands in the table instead. 5 gives 256 + 1 + 4 =
    // 261.
    if (code >= SDLK_KP_1 && code <= SDLK_KP_9) return Key::Keypad0 + 1 + int(code - SDLK_KP_1);
    // Letters of other scripts stand for the Latin ones at their place, so that bindings work in every layout.
    if (key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z)
        return Key::A + (key.scancode - SDL_SCANCODE_A);
    // Whatever is left is named keys; one that the table lacks becomes None.
    const auto found = others.find(code);
    return found == others.end() ? Key::None : found->second;
}

// The window's own units, in which it tells of the mouse: dense screens have more pixels.
Vector2 PixelsPerUnit(SDL_Window* window) {
    // Without a window the units equal the pixels and the factor is 1. A window 1440 units wide
    // with 2880 pixels gives 2.
    glm::ivec2 units = Window::size();
    if (window) SDL_GetWindowSize(window, &units.x, &units.y);
    return Vector2(Window::size()) / Vector2(units);
}

// Positions of the window's own units from the upper left, in pixels from the lower left.
Vector2 Pixels(float x, float y) {
    // On a screen 1800 pixels high with factor 2, (100, 50) becomes (200, 100) and then (200,
    // 1700).
    const Vector2 place = Vector2(x, y) * PixelsPerUnit(SDL_GetMouseFocus());
    return {place.x, float(Window::size().y) - place.y};
}

// Fingers

std::map<std::pair<SDL_TouchID, SDL_FingerID>, int> fingers;  // that are down; the game counts them from 0

// The lowest number that no finger holds: with 0 and 2 down it is 1. A lifted finger's number is
// thus given out again, while the others keep theirs.
int FreeNumber() {
    int number = 0;
    while (std::any_of(fingers.begin(), fingers.end(), [&](const auto& one) { return one.second == number; })) ++number;
    return number;
}

// The fingers on a laptop's trackpad move the mouse.
bool IsScreen(SDL_TouchID device) {
    // Only the two indirect kinds are ruled out, so a device whose type SDL can't tell counts as a
    // screen.
    const SDL_TouchDeviceType type = SDL_GetTouchDeviceType(device);
    return type != SDL_TOUCH_DEVICE_INDIRECT_ABSOLUTE && type != SDL_TOUCH_DEVICE_INDIRECT_RELATIVE;
}

// A finger gets its number when it goes down and keeps it until it is lifted. Trackpad fingers
// never enter the map, so their later events end at the lookup.
void HearFinger(const SDL_TouchFingerEvent& event) {
    const std::pair name(event.touchId, event.fingerId);
    // A second down event of the same finger changes nothing, since emplace leaves an existing
    // entry alone.
    if (event.type == SDL_FINGERDOWN && IsScreen(event.touchId)) fingers.emplace(name, FreeNumber());
    const auto finger = fingers.find(name);
    if (finger == fingers.end()) return;  // also one that was down when the window lost the focus
    const Vector2 size(Window::size());
    // SDL gives places from 0 to 1, counted from the top: 0.25 on a height of 1000 becomes 750
    // from the bottom.
    if (event.type != SDL_FINGERUP)
        return InputDevices::Real().Touch(finger->second, {event.x * size.x, (1 - event.y) * size.y});
    // Lift needs the number in the entry, so the entry goes last.
    InputDevices::Real().Lift(finger->second);
    fingers.erase(finger);
}

// With the map empty, the next finger to go down is number 0 again.
void ForgetFingers() {
    for (const auto& [name, number] : fingers) InputDevices::Real().Lift(number, true);
    fingers.clear();
}

// Gamepads

std::map<SDL_JoystickID, SDL_GameController*> gamepads;

// SDL may have no name for a gamepad. Connect and Disconnect both ask here, so that they report a
// gamepad under the same rule.
std::string NameOf(SDL_GameController* gamepad) {
    const char* name = SDL_GameControllerName(gamepad);
    return name && *name ? name : "Gamepad";
}

// SDL tells of a new gamepad by its place in the device list, which can shift, but of later events
// by a lasting id. The map is therefore filed under that id.
void Connect(int index) {
    SDL_GameController* gamepad = SDL_GameControllerOpen(index);
    if (!gamepad) return;
    gamepads[SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(gamepad))] = gamepad;
    InputDevices::Real().Connect(NameOf(gamepad));
}

// Ids without an entry, such as those of gamepads that could not be opened, are passed over.
void Disconnect(SDL_JoystickID id) {
    const auto gamepad = gamepads.find(id);
    if (gamepad == gamepads.end()) return;
    // The name is read from the open gamepad, so this must come before closing it.
    InputDevices::Real().Disconnect(NameOf(gamepad->second));
    SDL_GameControllerClose(gamepad->second);
    gamepads.erase(gamepad);
}

// A small part around the middle counts as rest, since no stick returns to it exactly.
float Stick(SDL_GameController* gamepad, SDL_GameControllerAxis axis) {
    constexpr float rest = 0.12f;
    const float value = SDL_GameControllerGetAxis(gamepad, axis) / 32767.0f;
    // Takes off the rest zone and stretches what remains, so that the value grows from 0 at its
    // edge without a jump and still reaches 1: 0.56 becomes 0.44 / 0.88 = 0.5. The sign is put
    // back at the end.
    return std::copysign(std::max(std::abs(value) - rest, 0.0f) / (1 - rest), value);
}

// Reads all axes anew whichever one has changed. Their names don't tell gamepads apart, so with
// several the one heard last writes them.
void ReadAxes(SDL_GameController* gamepad) {
    InputDevices& devices = InputDevices::Real();
    devices.SetAxis("Horizontal", Stick(gamepad, SDL_CONTROLLER_AXIS_LEFTX));
    // SDL counts sticks downwards, the game's axes upwards, hence the minus here and for the right
    // stick.
    devices.SetAxis("Vertical", -Stick(gamepad, SDL_CONTROLLER_AXIS_LEFTY));
    devices.SetAxis("Horizontal2", Stick(gamepad, SDL_CONTROLLER_AXIS_RIGHTX));
    devices.SetAxis("Vertical2", -Stick(gamepad, SDL_CONTROLLER_AXIS_RIGHTY));
    // Both triggers share one axis: right alone gives 1, left alone -1, both together 0.
    devices.SetAxis("Roll",
                    Stick(gamepad, SDL_CONTROLLER_AXIS_TRIGGERRIGHT) - Stick(gamepad, SDL_CONTROLLER_AXIS_TRIGGERLEFT));
    // Two opposite buttons make one axis of -1, 0 or 1; pressed together they cancel out.
    const auto pair = [&](SDL_GameControllerButton more, SDL_GameControllerButton less) {
        return float(SDL_GameControllerGetButton(gamepad, more) - SDL_GameControllerGetButton(gamepad, less));
    };
    devices.SetAxis("Horizontal D-Pad", pair(SDL_CONTROLLER_BUTTON_DPAD_RIGHT, SDL_CONTROLLER_BUTTON_DPAD_LEFT));
    devices.SetAxis("Vertical D-Pad", pair(SDL_CONTROLLER_BUTTON_DPAD_UP, SDL_CONTROLLER_BUTTON_DPAD_DOWN));
}

// Buttons in the order that Key lists for the gamepad: start gives 330 + 7 = 337. Others, such as
// the D-pad that ReadAxes handles, become None.
int ButtonOf(int button) {
    static const std::map<int, int> buttons{{SDL_CONTROLLER_BUTTON_A, 0},
                                            {SDL_CONTROLLER_BUTTON_B, 1},
                                            {SDL_CONTROLLER_BUTTON_X, 2},
                                            {SDL_CONTROLLER_BUTTON_Y, 3},
                                            {SDL_CONTROLLER_BUTTON_LEFTSHOULDER, 4},
                                            {SDL_CONTROLLER_BUTTON_RIGHTSHOULDER, 5},
                                            {SDL_CONTROLLER_BUTTON_BACK, 6},
                                            {SDL_CONTROLLER_BUTTON_START, 7},
                                            {SDL_CONTROLLER_BUTTON_LEFTSTICK, 8},
                                            {SDL_CONTROLLER_BUTTON_RIGHTSTICK, 9}};
    const auto found = buttons.find(button);
    return found == buttons.end() ? Key::None : Key::Gamepad0 + found->second;
}

void Hear(const SDL_Event& event) {
    InputDevices& devices = InputDevices::Real();
    const glm::ivec2 size = Window::size();
    // The size goes first, so that the devices know the screen to which the places in this event
    // belong.
    devices.Resize(size.x, size.y);
    switch (event.type) {
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            // A held key sends further down events; only the first counts as a press.
            if (!event.key.repeat) devices.SetKey(KeyOf(event.key.keysym), event.type == SDL_KEYDOWN);
            break;
        // Text comes apart from the keys, as UTF-8, since one character may take several keys.
        case SDL_TEXTINPUT: devices.Type(event.text.text); break;
        case SDL_MOUSEMOTION: devices.MoveMouse(Pixels(float(event.motion.x), float(event.motion.y))); break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            // The mouse moves first, so that the press falls on the place where it happened.
            // Buttons other than left and right do no more than this.
            devices.MoveMouse(Pixels(float(event.button.x), float(event.button.y)));
            if (event.button.button == SDL_BUTTON_LEFT || event.button.button == SDL_BUTTON_RIGHT)
                devices.SetKey(event.button.button == SDL_BUTTON_LEFT ? Key::MouseLeft : Key::MouseRight,
                               event.type == SDL_MOUSEBUTTONDOWN);
            break;
        case SDL_MOUSEWHEEL:
            // With a flipped direction SDL reports the opposite sign, which is turned back here.
            // The precise value keeps the fractions of smooth wheels.
            devices.TurnWheel(event.wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -event.wheel.preciseY
                                                                              : event.wheel.preciseY);
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: HearFinger(event.tfinger); break;
        case SDL_CONTROLLERDEVICEADDED: Connect(event.cdevice.which); break;
        case SDL_CONTROLLERDEVICEREMOVED: Disconnect(event.cdevice.which); break;
        case SDL_CONTROLLERAXISMOTION: ReadAxes(SDL_GameControllerFromInstanceID(event.caxis.which)); break;
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP:
            devices.SetKey(ButtonOf(event.cbutton.button), event.type == SDL_CONTROLLERBUTTONDOWN);
            // The D-pad sends button events, not axis motion, so its axes are read here too.
            ReadAxes(SDL_GameControllerFromInstanceID(event.cbutton.which));
            break;
        case SDL_WINDOWEVENT:
            // Without the focus the window doesn't hear of keys coming up, and they would stay
            // down. The fingers' entries must go as well, or their numbers would remain taken.
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) devices.ReleaseAll(), ForgetFingers();
            break;
    }
}
}

void WindowInput::Start() {
    // SDL also announces gamepads that are already plugged in as added, so Hear opens those in the
    // same way.
    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // a finger is no mouse as well
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    EndTyping();  // it begins with the window
    Window::onEvent = Hear;
    // The size must be there before Read.
    InputDevices::Real().Resize(Window::size().x, Window::size().y);
    Input::Read();  // what is built before the first frame can ask for the size of the screen
}

void WindowInput::BeginTyping() { SDL_StartTextInput(); }
void WindowInput::EndTyping() { SDL_StopTextInput(); }

// Can be called again and again with the same field, as SDL is told only of changes. The rectangle
// turns from pixels above the lower left into units below the upper left: with a height of 1800
// and factor 2, a top at 300 becomes (1800 - 300) / 2 = 750.
void WindowInput::ShowField(const Rect& pixels) {
    static SDL_Rect shown{};
    const Vector2 unit = PixelsPerUnit(SDL_GetKeyboardFocus());
    const SDL_Rect place{int(pixels.x / unit.x), int((float(Window::size().y) - pixels.top()) / unit.y),
                         int(pixels.width / unit.x), int(pixels.height / unit.y)};
    // Compared after rounding to whole units, so smaller movements don't count.
    if (SDL_RectEquals(&place, &shown)) return;
    shown = place;
    SDL_SetTextInputRect(&shown);
}

std::string WindowInput::Clipboard() {
    char* text = SDL_GetClipboardText();
    // The text that SDL returns belongs to the caller, so it is copied and then freed. Null
    // becomes an empty text.
    const std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}
void WindowInput::SetClipboard(const std::string& text) { SDL_SetClipboardText(text.c_str()); }
