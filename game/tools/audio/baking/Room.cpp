/*
 * Adds an echoing room to samples. Enter takes out the lows and smears each side through four
 * short delays; Add feeds the result into eight long delay lines that pass their sound on to each
 * other. Even lines are heard left, odd ones right.
 */
#include "game/tools/audio/baking/Room.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {
constexpr double passDelays[] = {149, 211, 263, 293};
constexpr double lineDelays[] = {1433, 1601, 1867, 2053, 2251, 2399, 2617, 2797};
constexpr double lowest = 150;  // hertz: the room answers what is above
}

Room::Room(double rate, double fadeTime, double mix, double damp)
    : mix(mix), damp(damp), lowShare(1 - std::exp(-2 * std::numbers::pi * lowest / rate)) {
    // Longer fades make a larger room, up to 3.75 seconds.
    const double size = std::min(1.0, 0.25 + fadeTime / 5) * 2 * rate / 48000;
    for (int i = 0; i < 4; ++i) {
        sides[0].passes[i].kept.resize(std::size_t(passDelays[i] * size) + 1);
        sides[1].passes[i].kept.resize(std::size_t(passDelays[i] * size * 1.07) + 1);
    }
    for (int k = 0; k < 8; ++k) {
        const double length = std::floor(lineDelays[k] * size);
        lines[k].kept.resize(std::size_t(length));
        // Chosen so that each line, whatever its length, falls by 60 dB in fadeTime.
        fade[k] = std::pow(10, -3 * length / (rate * fadeTime));
    }
}

double Room::Enter(Side& side, double x) const {
    side.low += lowShare * (x - side.low);
    x -= side.low;
    for (Delay& pass : side.passes) {
        // Taking back 0.6 of what is kept leaves all frequencies equally loud and only spreads
        // them in time.
        const double old = pass.oldest(), kept = x + 0.6 * old;
        pass.oldest() = kept;
        pass.Step();
        x = old - 0.6 * kept;
    }
    return x;
}

void Room::Add(std::vector<float>& left, std::vector<float>* right) {
    for (std::size_t i = 0; i < left.size(); ++i) {
        const double inLeft = Enter(sides[0], left[i]), inRight = right ? Enter(sides[1], (*right)[i]) : inLeft;
        std::array<double, 8> y;
        double sum = 0;
        for (int k = 0; k < 8; ++k) {
            damped[k] += (1 - damp) * (lines[k].oldest() - damped[k]);
            sum += y[k] = damped[k] * fade[k];
        }
        for (int k = 0; k < 8; ++k) {
            // Taking a quarter of the sum from each of eight lines mixes them without changing
            // their energy, so only `fade` and `damp` let the echo die.
            lines[k].oldest() = y[k] - sum / 4 + (k % 2 ? inRight : inLeft);
            lines[k].Step();
        }
        const double outLeft = y[0] - y[2] + y[4] - y[6], outRight = y[1] - y[3] + y[5] - y[7];
        if (right) {
            left[i] += float(mix * outLeft);
            (*right)[i] += float(mix * outRight);
        } else left[i] += float(0.7 * mix * (outLeft + outRight));
    }
}
