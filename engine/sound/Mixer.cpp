/*
 * Turns nine decibel levels, held once for all callers, into the loudness and treble of a sound
 * path. They are set and read by name, and ToneOf works from them anew at each call, so a change
 * counts from the next one.
 */
#include "engine/sound/Mixer.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <stdexcept>
#include <string>

namespace {
// These numbers index names, atFirst and levels, so all must keep the same order.
enum { Master, Interface, Effects, Music, Environment, MapCamera, NoFilter, SpaceFilter, WaterFilter };
constexpr std::array<std::string_view, 9> names{"Volume_Master",   "Volume_UI",          "Volume_SFX",
                                                "Volume_Music",    "Volume_Environment", "Volume_MapCamera",
                                                "NoFilter_Volume", "SpaceFilter_Volume", "WaterFilter_Volume"};
constexpr std::array<float, 9> atFirst{0, 0, 0, 0, 0, 0, 0, Mixer::silence, Mixer::silence};

// What comes through hull and water, above 5 kHz
constexpr float spaceTreble = 0.01f, waterTreble = 0.003f;

std::array<float, 9> levels = atFirst;

std::size_t Find(std::string_view name) {
    const auto found = std::find(names.begin(), names.end(), name);
    if (found == names.end()) throw std::out_of_range("the mixer has no level " + std::string(name));
    return std::size_t(found - names.begin());
}

// 20 decibels are a factor of ten: -20 gives 0.1, -40 gives 0.01. At -80 the result is exactly 0,
// which ToneOf tests before it divides.
float Gain(int level) { return levels[level] <= Mixer::silence ? 0 : std::pow(10.0f, levels[level] / 20); }
}

void Mixer::SetLevel(std::string_view name, float decibels) {
    levels[Find(name)] = std::clamp(decibels, silence, 0.0f);
}
float Mixer::GetLevel(std::string_view name) { return levels[Find(name)]; }
void Mixer::Reset() { levels = atFirst; }

Mixer::Tone Mixer::ToneOf(SoundPath path) {
    if (path == SoundPath::Interface) return {Gain(Master) * Gain(Interface), 1};
    if (path == SoundPath::Music) return {Gain(Master) * Gain(Music), 1};
    const float plain = Gain(NoFilter), space = Gain(SpaceFilter), water = Gain(WaterFilter);
    const float sum = plain + space + water, own = Gain(path == SoundPath::Effects ? Effects : Environment);
    if (sum == 0) return {0, 1};
    // Treble is the average of the three ways, weighted by their gains. With all three full it is
    // (1 + 0.01 + 0.003) / 3, about 0.34, while their loudness is held at 1 instead of 3.
    return {Gain(Master) * own * Gain(MapCamera) * std::min(1.0f, sum),
            (plain + space * spaceTreble + water * waterTreble) / sum};
}
