// Turns recipes into samples, always the same ones.
#pragma once

#include <cstdint>

#include "game/tools/audio/baking/SoundRecipe.h"

struct Samples {
    std::vector<float> left, right;  // right is empty in mono
    bool isStereo() const { return !right.empty(); }
    std::size_t size() const { return left.size(); }
    static Samples Silence(std::size_t count, bool stereo);
    void Add(const Samples& other, std::ptrdiff_t at, double leftGain, double rightGain);  // what reaches over is lost

    void FadeOut(std::size_t count);  // in a straight line
    void ScaleToPeak(double decibels);
    void CutLows(double rate, double frequency);
    void Keep(std::size_t first, std::size_t count);
};

class SoundRenderer {
public:
    SoundRenderer(const Voices& voices, double rate) : voices(voices), rate(rate) {}

    Samples Render(const SoundRecipe& sound) const;
    // A note lasts its length and the voice's release.
    Samples RenderVoice(const VoiceRecipe& voice, double pitch, double length, std::uint32_t seed, bool stereo) const;

private:
    struct Setting {
        std::uint32_t name;  // its seed
        double pitch, seconds;
        bool stereo;
        std::size_t loop;  // samples after which all chance repeats; 0: never
    };
    struct Curve;
    Samples RenderLayers(const std::vector<RecipeLayer>& layers, const Setting& setting, std::size_t count) const;
    Samples MakeSource(const RecipeStep& step, const Setting& setting, std::uint32_t seed, std::size_t count) const;
    void MakeTone(const RecipeStep& step, const Setting&, std::uint32_t seed, std::vector<float>& out) const;
    void MakeNoise(const RecipeStep& step, const Setting&, std::uint32_t seed, std::uint32_t side,
                   std::vector<float>& out) const;
    Samples Play(const RecipeStep& step, const Setting&, std::uint32_t seed, std::size_t count) const;
    Samples Scatter(const RecipeStep& step, const Setting&, std::uint32_t seed, std::size_t count) const;
    void Apply(const RecipeStep& step, const Setting& setting, std::uint32_t seed, Samples& samples) const;

    const Voices& voices;
    const double rate;
};
