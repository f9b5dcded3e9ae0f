// How the pixels of a pass meet what is already there.
#pragma once

#include <cstdint>

enum class Blend : std::uint8_t { Off, Alpha, Premultiplied, Add, Multiply };
enum class Comparison : std::uint8_t { Always, Equal, NotEqual, Less, Greater };  // of the stencil
enum class Cull : std::uint8_t { Back, Front, Off };
enum class StencilAction : std::uint8_t { Keep, Replace, Raise, Lower, Zero };

struct PassState {
    Blend blend = Blend::Off;
    Cull cull = Cull::Back;
    bool testsDepth = true, writesDepth = true;
    bool usesStencil = false;
    Comparison stencilTest = Comparison::Always;
    StencilAction stencilAction = StencilAction::Keep;
    std::uint8_t stencilReference = 0;
    std::uint8_t colours = 15;  // mask of red 1, green 2, blue 4, alpha 8
    bool operator==(const PassState&) const = default;

    // Tells the card, where it differs from the last one.
    void Apply(bool mirrored = false) const;
    static void Forget();  // somebody else has changed the card's state
};
