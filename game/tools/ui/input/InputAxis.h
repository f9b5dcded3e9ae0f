// What steers a craft, wherever it comes from: joysticks, buttons on the screen, keys and gamepads add up.
// Their owner lets them read their sources once a frame.
#pragma once

#include <functional>
#include <vector>

#include "game/tools/core/Obs.h"

// -1 to 1
class InputAxis {
public:
    void AddSource(std::function<float()> source) { sources.push_back(std::move(source)); }
    void UpdateValue();
    operator float() const { return value; }
    Float_Local value{0};

private:
    std::vector<std::function<float()>> sources;
};

// Something that is pressed
class KeyInput {
public:
    struct State {
        bool down = false, up = false, held = false;  // pressed or let go in this frame
    };
    void AddSource(std::function<State()> source) { sources.push_back(std::move(source)); }
    void UpdateValue();
    Bool_Local down{false}, up{false}, held{false};

private:
    std::vector<std::function<State()>> sources;
};
