// Connects keys to what they steer.
#pragma once

#include <array>
#include <utility>
#include <vector>

class InputAxis;
class KeyBinding;
class KeyInput;

class InputSources {
public:
    // Bindings are read through the pointer, so changed settings count at once. Of an axis' two keys the first is -.
    static void BindKeysToAxes(const std::vector<std::pair<const std::array<KeyBinding, 2>*, InputAxis*>>& axes);
    static void BindKeysToButtons(const std::vector<std::pair<const KeyBinding*, KeyInput*>>& keys);
};
