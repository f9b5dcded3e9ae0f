/*
 * Collects what devices report between frames and turns it into one steady state per frame.
 * Reports go into `next` and two queues; BeginFrame() copies `next` to `now`, then lets TakeKeys()
 * and TakeTouches() apply as many queued changes as one frame can show. Changes that would hide an
 * earlier one stay queued for later frames.
 */
#include "engine/input/InputDevices.h"

#include <algorithm>

InputDevices& InputDevices::Real() {
    static InputDevices real;
    return real;
}

void InputDevices::SetKey(int key, bool down) {
    // Notes the mouse position of this moment, because `next.mouse` may move on before the frame
    // begins.
    if (key > 0 && key < Key::Count) keyChanges.push_back({key, down, next.mouse});
}
void InputDevices::MoveMouse(Vector2 pixels) { next.mouse = pixels; }
void InputDevices::TurnWheel(float notches) { next.wheel += notches; }
// Always queued as Moved; TakeTouches() makes it Began when the finger is new.
void InputDevices::Touch(int finger, Vector2 pixels) { touchChanges.push_back({finger, TouchPhase::Moved, pixels}); }
void InputDevices::Lift(int finger, bool cancelled) {
    touchChanges.push_back({finger, cancelled ? TouchPhase::Cancelled : TouchPhase::Ended, {}});
}
void InputDevices::SetAxis(std::string_view name, float value) {
    const auto found = std::find(axisNames.begin(), axisNames.end(), name);
    if (found != axisNames.end()) next.axes[found - axisNames.begin()] = std::clamp(value, -1.0f, 1.0f);
}
void InputDevices::Type(std::string_view text) { next.typed += text; }

void InputDevices::Connect(const std::string& gamepad) { next.gamepads.push_back(gamepad); }
void InputDevices::Disconnect(const std::string& gamepad) {
    const auto gone = std::find(next.gamepads.begin(), next.gamepads.end(), gamepad);
    if (gone == next.gamepads.end()) return;
    next.gamepads.erase(gone);
    // The axes are not kept per gamepad, so they go to 0 for all of them.
    next.axes = {};
    for (int key = Key::Gamepad0; key <= Key::Gamepad9; ++key) SetKey(key, false);
}

void InputDevices::Resize(int width, int height) { Resize(width, height, {0, 0, float(width), float(height)}); }
void InputDevices::Resize(int width, int height, const Rect& safeArea) {
    next.width = width;
    next.height = height;
    next.safeArea = safeArea;
}

void InputDevices::ReleaseAll() {
    // Stops before the gamepad buttons. Keys that aren't held cost nothing: TakeKeys() drops their
    // release.
    for (int key = 1; key < Key::Gamepad0; ++key) SetKey(key, false);
}

void InputDevices::BeginFrame() {
    now = next;
    // Wheel and text belong to a single frame; mouse, axes and sizes carry over.
    next.wheel = 0;
    next.typed.clear();
    TakeKeys();
    TakeTouches();
}

// One change of each key a frame; what follows waits.
void InputDevices::TakeKeys() {
    down.reset();
    up.reset();
    std::bitset<Key::Count> waiting;
    std::erase_if(keyChanges, [&](const KeyChange& change) {
        const int key = change.key;
        // Must come before the comparison with `held`. For down, up, down within one frame, the
        // first is taken and the up waits; the second down equals `held` and would be dropped as a
        // repeat. Instead the three show in three frames.
        if (waiting[key]) return false;
        if (held[key] == change.down) return true;
        if (down[key] || up[key]) return waiting.set(key), false;
        held.set(key, change.down);
        (change.down ? down : up).set(key);
        // Only this frame sees the mouse at the click; `next` still has the latest position.
        if (key == Key::MouseLeft || key == Key::MouseRight) now.mouse = change.mouse;
        return true;
    });
}

// A finger's landing and its lifting each take a frame of their own.
void InputDevices::TakeTouches() {
    const auto isOver = [](const ::Touch& touch) {
        return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
    };
    // A lifted finger has been visible for one frame by now.
    std::erase_if(touches, isOver);
    for (::Touch& touch : touches) touch.phase = TouchPhase::Stationary;
    std::vector<int> waiting;
    std::erase_if(touchChanges, [&](const ::Touch& change) {
        if (std::find(waiting.begin(), waiting.end(), change.id) != waiting.end()) return false;
        const auto touch =
            std::find_if(touches.begin(), touches.end(), [&](const ::Touch& one) { return one.id == change.id; });
        if (touch == touches.end()) {
            // A lift of an unknown finger is dropped.
            if (!isOver(change)) touches.push_back({change.id, TouchPhase::Began, change.position});
            return true;
        }
        // Touch and lift within one frame give Began now and Ended in the next. A new landing of a
        // finger that was lifted in this frame waits as well.
        if (isOver(*touch) || (isOver(change) && touch->phase == TouchPhase::Began)) {
            waiting.push_back(change.id);
            return false;
        }
        // Keeps the last position, since Lift() reports none.
        if (isOver(change)) touch->phase = change.phase;
        else if (touch->position != change.position) {
            touch->position = change.position;
            // A finger that landed in this frame stays Began, though it has moved since.
            if (touch->phase == TouchPhase::Stationary) touch->phase = TouchPhase::Moved;
        }
        return true;
    });
}
