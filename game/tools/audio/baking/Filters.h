// Small filters that recipes of sounds are made of.
#pragma once

#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

// Lows, highs and what lies between, around one frequency that may move.
class StateFilter {
public:
    struct Out {
        double low, high, band;
    };
    void Tune(double frequency, double q, double rate) {
        if (frequency == tuned) return;
        tuned = frequency;
        g = std::tan(std::numbers::pi * std::min(frequency, 0.45 * rate) / rate);
        loss = 1 / q;
        a = 1 / (1 + g * (g + loss));
    }
    Out Step(double x) {
        const double v3 = x - i2, v1 = a * i1 + g * a * v3, v2 = i2 + g * a * i1 + g * g * a * v3;
        i1 = 2 * v1 - i1;
        i2 = 2 * v2 - i2;
        return {v2, x - v1 * loss - v2, v1 * loss};
    }

private:
    double tuned = -1, g = 0, a = 0, loss = 1, i1 = 0, i2 = 0;
};

// Rings of struck things: frequency, seconds to fade by 60 dB, and loudness of each.
inline void Ring(std::vector<float>& samples, const std::vector<double>& modes, double rate) {
    std::vector<float> sum(samples.size());
    for (std::size_t mode = 0; mode + 2 < modes.size(); mode += 3) {
        if (modes[mode] > 0.45 * rate) continue;
        const double r = std::pow(10, -3 / (modes[mode + 1] * rate)), w = 2 * std::numbers::pi * modes[mode] / rate;
        const double first = 2 * r * std::cos(w), second = r * r, in = modes[mode + 2] * r * std::sin(w);
        double y1 = 0, y2 = 0, x1 = 0;
        for (std::size_t i = 0; i < samples.size(); ++i) {
            const double y = first * y1 - second * y2 + in * x1;
            y2 = y1;
            y1 = y;
            x1 = samples[i];
            sum[i] += float(y);
        }
    }
    samples = std::move(sum);
}

// Rises at once, falls slowly: the crackle of jets.
inline void Steepen(std::vector<float>& samples, double milliseconds, double rate) {
    const double falling = 1 - std::exp(-1000 / (milliseconds * rate));
    double y = 0;
    for (float& value : samples) {
        y += (value - y) * (value > y ? 1 : falling);
        value = float(y);
    }
}
