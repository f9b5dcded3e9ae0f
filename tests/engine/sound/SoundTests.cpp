/*
 * Plays generated tones through sound sources and checks what comes out by its loudness, its steps
 * between samples or its playing state. The measuring tests follow one pattern: start a source,
 * let a short stretch pass unmeasured, then take the next as the result. Comparisons are made in
 * decibels against an earlier stretch of the same source or against another source, so few
 * absolute levels matter. Mixer levels are shared by all sources, which is why tests that change
 * them reset them before measuring anew.
 */
#include <algorithm>

#include "tests/engine/sound/HeardSound.h"

using SoundTest = HeardSound;

TEST_F(SoundTest, EveryLevelReachesTheSoundsThatPassIt) {
    using enum SoundPath;
    const struct {
        const char* level;
        std::vector<SoundPath> turnedDown;
    } cases[] = {
        {"Volume_Master", {Effects, Environment, Interface, Music}},
        {"Volume_UI", {Interface}},
        {"Volume_SFX", {Effects}},
        {"Volume_Music", {Music}},
        {"Volume_Environment", {Environment}},
        {"Volume_MapCamera", {Effects, Environment}},
        {"NoFilter_Volume", {Effects, Environment}},
    };
    const auto clip = Tone(400);
    for (const SoundPath path : {Effects, Environment, Interface, Music}) {
        SoundSource source(path);
        source.SetClip(clip);
        source.loop = true;
        source.Play();
        // This stretch is thrown away, so that the start of the sound does not colour the measure
        // of its full loudness.
        Hear(0.2);
        const double full = Loudness(Hear(0.2));
        for (const auto& [level, turnedDown] : cases) {
            SCOPED_TRACE(level + std::string(" on path ") + std::to_string(int(path)));
            Mixer::SetLevel(level, -12);
            Hear(0.2);
            const bool passes = std::ranges::count(turnedDown, path);
            // A level that the path passes takes its whole 12 dB, any other takes nothing. With
            // full at -9, Volume_UI leads to -21 for Interface and leaves Music at -9.
            EXPECT_NEAR(Loudness(Hear(0.2)), full - (passes ? 12 : 0), 0.5);
            Mixer::Reset();
        }
    }
}

TEST_F(SoundTest, SpaceAndWaterTakeTheTreble) {
    const auto quieterBy = [&](double frequency, const char* filter) {
        SoundSource source(SoundPath::Effects);
        source.SetClip(Tone(frequency));
        source.loop = true;
        source.Play();
        Hear(0.2);
        const double plain = Loudness(Hear(0.2));
        // The unfiltered way is shut and one filtered way opened, so the second measure holds the
        // filtered sound alone.
        Mixer::SetLevel("NoFilter_Volume", Mixer::silence);
        Mixer::SetLevel(filter, 0);
        Hear(0.2);
        const double filtered = Loudness(Hear(0.2));
        Mixer::Reset();
        return plain - filtered;
    };
    EXPECT_LT(quieterBy(60, "SpaceFilter_Volume"), 1);
    EXPECT_GT(quieterBy(1500, "SpaceFilter_Volume"), 12);
    EXPECT_GT(quieterBy(1500, "WaterFilter_Volume"), quieterBy(1500, "SpaceFilter_Volume") + 3);
}

TEST_F(SoundTest, IsHeardWhereItIs) {
    // The listener stands at x = 10, so the places -10 and 30 lie 20 to the left and 20 to the
    // right.
    Sound::SetListener({10, 0, 0}, NoRotation());
    const auto clip = Tone(400);
    const auto hear = [&](const Double3& place) {
        SoundSource source(SoundPath::Effects);
        source.SetClip(clip);
        source.place = place;
        source.Play();
        const std::vector<float> heard = Hear(0.3);
        // The source is stopped and its end rendered away, or it could sound into the next
        // measure.
        source.Stop();
        Hear(0.1);
        return heard;
    };
    const auto left = hear({-10, 0, 0}), right = hear({30, 0, 0});
    EXPECT_GT(Loudness(left, 0), Loudness(left, 1) + 6);
    EXPECT_GT(Loudness(right, 1), Loudness(right, 0) + 6);
    // Between 5 and 90 away distance makes no difference; at 5100 next to nothing may be left.
    EXPECT_NEAR(Loudness(hear({10, 0, 90})), Loudness(hear({10, 0, 5})), 0.5);
    EXPECT_LT(Loudness(hear({10, 0, 5100})), -80);
}

TEST_F(SoundTest, AirTakesTheTrebleOfFarSounds) {
    const auto loses = [&](double frequency) {
        SoundSource source(SoundPath::Effects);
        source.SetClip(Tone(frequency));
        source.loop = true;
        source.place = Double3(0, 0, 1);
        source.Play();
        Hear(0.2);
        const double near = Loudness(Hear(0.2));
        source.place = Double3(0, 0, 3000);
        Hear(0.2);
        return near - Loudness(Hear(0.2));
    };
    // Distance alone weakens both tones, so only the difference between their losses shows what
    // the air does to treble.
    EXPECT_GT(loses(4000), loses(60) + 15);
}

// In step they would be twice as loud at one moment and silent at another, again and again.
TEST_F(SoundTest, EqualLoopsBeginAtDifferentMoments) {
    // One period lasts a whole second, so 0.2 s covers only a fifth of it and another starting
    // moment gives other samples.
    const auto clip = Tone(1);
    const auto beginning = [&] {
        SoundSource source(SoundPath::Effects);
        source.SetClip(clip);
        source.loop = true;
        source.Play();
        return Hear(0.2);
    };
    EXPECT_NE(beginning(), beginning());
}

TEST_F(SoundTest, GoesOnWhereItWasPaused) {
    SoundSource source(SoundPath::Effects);
    // Of 0.5 s, 0.3 s are played before the pause. The paused second must not use up the remaining
    // 0.2 s: after 0.1 s more it still plays, after another 0.2 s it has ended.
    source.SetClip(Tone(400, 0.5));
    source.Play();
    Hear(0.3);
    source.Pause();
    EXPECT_LT(Loudness(Hear(1)), -25);  // a last trace
    EXPECT_TRUE(source.IsPlaying());
    source.Resume();
    Hear(0.1);
    EXPECT_TRUE(source.IsPlaying());
    Hear(0.2);
    EXPECT_FALSE(source.IsPlaying());
}

// A break in a pure tone would stand out as a large step between two samples.
TEST_F(SoundTest, LongClipsLoopAndFollowEachOtherWithoutASeam) {
    const SoundFormat format{.channels = 2, .rate = 48000};
    SoundSource source(SoundPath::Music);
    // 12.5 s and 13 s hold 1250 and 1300 whole periods of 100 Hz, so the tone itself ends in the
    // phase in which it begins.
    source.SetClip(Tone(100, 12.5, format));
    ASSERT_TRUE(source.clip()->IsStreamed());
    source.Play();
    source.SetNext(Tone(100, 13, format));
    Hear(0.1);
    const std::vector<float> heard = Hear(39.9);  // over the change and the first loop
    float steepest = 0;
    // Two places back is the previous sample of the same side. The tone's steepest step is 0.5 *
    // 2π * 100 / 48000, about 0.0065.
    for (std::size_t i = 2; i < heard.size(); ++i) steepest = std::max(steepest, std::abs(heard[i] - heard[i - 2]));
    EXPECT_LT(steepest, 0.012);  // the tone's own is 0.0065
    EXPECT_TRUE(source.IsPlaying());
    source.Stop();
    Hear(0.2);
    EXPECT_LT(Loudness(Hear(0.1)), -100);
}

// A plain TEST, so the fixture does not start sound in memory here.
TEST(Sound, WorksWithoutADevice) {
    SoundSource source(SoundPath::Effects);
    source.Play();
    source.Stop();
    Sound::Update(1);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_THROW(SoundClip("/nowhere/horn.ogg"), std::runtime_error);
}
