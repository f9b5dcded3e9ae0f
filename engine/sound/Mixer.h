// The levels that all sounds pass on their way to the ear, in decibels: 0 is full, -80 silence.
//
//   Effects, Environment   own level -> Volume_MapCamera -> NoFilter, SpaceFilter and WaterFilter side by side ->
//   Master Interface, Music       own level -> Master
#pragma once

#include <string_view>

enum class SoundPath { Effects, Environment, Interface, Music };

class Mixer {
public:
    static constexpr float silence = -80;
    static void SetLevel(std::string_view name, float decibels);  // "Volume_Master" ...; throws for an unknown name
    static float GetLevel(std::string_view name);
    static void Reset();  // all full, nothing filtered

    // What a path makes of its sounds: how much is left, and how much of that above 5 kHz
    struct Tone {
        float gain, treble;
        bool operator==(const Tone&) const = default;
    };
    static Tone ToneOf(SoundPath path);
};
