/*
 * Gathers the keys that go down during a wait and presses them again afterwards, one for each
 * call, oldest first.
 */
#include "engine/input/LatePresses.h"

#include <utility>

#include "engine/frame/Clock.h"
#include "engine/input/InputDevices.h"

void LatePresses::Note() {
    // A gap since the last call means that a new wait begins: what the former one left is dropped,
    // and this frame's keys are not taken.
    if (std::exchange(lastNoted, Clock::frame) != Clock::frame - 1) return Forget();
    for (int key = 1; key < Key::Count; ++key) {
        if (!Input::WentDown(key) || key == Key::MouseLeft || key == Key::MouseRight) continue;
        // A key pressed again moves to the end instead of standing there twice.
        std::erase(keys, key);
        keys.push_back(key);
    }
}

void LatePresses::Deliver() {
    if (keys.empty()) return;
    InputDevices::Current().PressNow(keys.front());
    keys.erase(keys.begin());
}
