// Sound without loudspeakers: what is heard can be measured.
#pragma once

#include <cmath>
#include <filesystem>
#include <numbers>

#include <gtest/gtest.h>

#include "engine/files/Files.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundFile.h"
#include "engine/sound/SoundSource.h"

// Each test gets a reset mixer and sound rendered in memory. The destructor resets the mixer
// again, since levels set in one test would otherwise carry over to the next.
class HeardSound : public testing::Test {
protected:
    HeardSound() {
        Mixer::Reset();
        Sound::StartInMemory();
        std::filesystem::create_directories(folder);
    }
    ~HeardSound() override {
        Mixer::Reset();
        Sound::Stop();
    }

    // A pure tone at half of full scale
    std::shared_ptr<SoundClip> Tone(double frequency, double seconds = 1, SoundFormat format = {}) const {
        const auto file = folder / ("tone" + std::to_string(frequency) + "-" + std::to_string(seconds));
        std::vector<float> samples;
        for (int i = 0; i < int(seconds * format.rate); ++i)
            for (int side = 0; side < format.channels; ++side)
                samples.push_back(0.5f * float(std::sin(2 * std::numbers::pi * frequency * i / format.rate)));
        SoundWriter writer(file, format);
        // Samples lie interleaved, so their number is divided by the channels to get frames: one
        // second in stereo at 48000 makes 96000 samples and 48000 frames.
        writer.Write(samples.data(), samples.size() / std::size_t(format.channels));
        writer.Finish();
        return std::make_shared<SoundClip>(file);
    }

    // The next seconds, in frames of a sixtieth
    static std::vector<float> Hear(double seconds) {
        std::vector<float> heard;
        // Rounded, because a product such as 39.9 * 60 may fall just under the whole number, and
        // plain truncation would lose a frame.
        for (int i = 0; i < int(std::lround(seconds * 60)); ++i) {
            Sound::Update(0);
            const std::vector<float> frame = Sound::Render(Sound::rate / 60);
            heard.insert(heard.end(), frame.begin(), frame.end());
        }
        return heard;
    }

    // Decibels of one side or both
    static double Loudness(const std::vector<float>& heard, int side = -1) {
        // The tiny start keeps the logarithm finite when every sample is zero, so silence gives a
        // very low number that tests can compare.
        double sum = 1e-12;
        int count = 0;
        // Even places hold the left side and odd ones the right. A negative side takes both.
        for (std::size_t i = 0; i < heard.size(); ++i)
            if (side < 0 || int(i % 2) == side) sum += heard[i] * heard[i], ++count;
        return 10 * std::log10(sum / count);
    }
    static float Peak(const std::vector<float>& heard) {
        float peak = 0;
        for (const float value : heard) peak = std::max(peak, std::abs(value));
        return peak;
    }

    const std::filesystem::path folder = Files::Storage() / "sounds";
};
