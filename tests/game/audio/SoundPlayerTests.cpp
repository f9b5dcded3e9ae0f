/*
 * Plays sounds in a running scene, records the mix to a file and judges the samples by peak and
 * loudness. Run is both clock and microphone: it advances the frames and returns just that
 * stretch, so a call whose result is dropped merely lets starts, stops and fades settle before a
 * measured one. Other tests read mixer levels or the current piece of a playlist instead, and the
 * last compares names in code and content with the sound recipes.
 */
#include "game/audio/SoundPlayer.h"

#include <fstream>
#include <regex>

#include "game/audio/ContinuousAudio.h"
#include "game/audio/MusicPlayer.h"
#include "tests/engine/TestScene.h"
#include "tests/engine/sound/HeardSound.h"

class SoundPlayerTest : public HeardSound {
protected:
    // Declared first, so frames are reset before the scene is made and again after the other
    // members here are gone.
    struct Fresh {
        Fresh() { Frame::Reset(); }
        ~Fresh() { Frame::Reset(); }
    } fresh;
    Scene& scene = Scenes::New("Test");
    SoundPlayer& player = scene.Add("Sound").Add<SoundPlayer>();

    // What is heard while the game runs
    std::vector<float> Run(double seconds) {
        const auto file = folder / "heard.wav";
        Sound::Record(file);
        // Rounded to whole frames: 0.5 s gives 30, and 0.52 s, or 31.2 frames, gives 31.
        for (int i = 0; i < int(std::lround(seconds * 60)); ++i) Frame::Run(1 / 60.0);
        Sound::Record(folder / "rest.wav");  // closes the first
        SoundReader reader(file);
        // Two channels: the length counts pairs of samples, so the buffer is twice as long.
        std::vector<float> heard(2 * reader.length());
        reader.Read(heard.data(), reader.length());
        return heard;
    }
    // Each call adds another object, so several engines can sound at once.
    ContinuousAudio& Engine() {
        return scene.Add("engine").Add<ContinuousAudio>(
            [](ContinuousAudio& engine) { engine.audioConfig = {"Engine"}; });
    }
};

TEST_F(SoundPlayerTest, AHundredExplosionsAndTenEnginesDontClip) {
    for (int i = 0; i < 10; ++i) Engine().SetPlaying(true, 1);
    Run(0.3);
    // All hundred start within one frame, the hardest case for the sum.
    for (int i = 0; i < 100; ++i) SoundPlayer::PlaySFXClip({"explosion"}, Double3(i, 0, 0));
    const std::vector<float> heard = Run(2);
    EXPECT_LE(Peak(heard), 1);  // 1.02 to 1.15 without the limiter
    // Keeps silence from passing as a mix that doesn't clip.
    EXPECT_GT(Loudness(heard), -20);
}

TEST_F(SoundPlayerTest, AnEngineFollowsItsThrottleAndEndsWithItsPart) {
    ContinuousAudio& engine = Engine();
    engine.SetPlaying(true, 0.1f);
    Run(0.3);
    const double low = Loudness(Run(1));
    engine.SetPlaying(true, 1);
    Run(0.1);
    // Ten times the throttle is ten times the amplitude, and 20 * log10(1 / 0.1) = 20 dB.
    EXPECT_NEAR(Loudness(Run(1)), low + 20, 2);
    // Destroyed while still playing, so nothing but the end of the object can silence it.
    engine.object().DestroyNow();
    Run(0.2);
    EXPECT_LT(Loudness(Run(0.2)), -80);
}

TEST_F(SoundPlayerTest, WhatChangesDuringAPauseIsHeardAfterIt) {
    ContinuousAudio &before = Engine(), &after = Engine();
    before.SetPlaying(true, 1);
    Run(0.2);
    SoundPlayer::SetPaused(true);
    Run(0.1);
    // One engine starts and the other stops while nothing is heard. Sound after the pause shows
    // that the start was kept; silence once this engine stops as well shows that the other one's
    // stop was kept too.
    after.SetPlaying(true, 1);
    before.SetPlaying(false, 0);
    EXPECT_LT(Loudness(Run(0.2)), -80);
    SoundPlayer::SetPaused(false);
    Run(0.1);
    EXPECT_GT(Loudness(Run(0.2)), -40);
    after.SetPlaying(false, 0);
    Run(0.1);
    EXPECT_LT(Loudness(Run(0.2)), -80);
}

TEST_F(SoundPlayerTest, ANewSceneIsHeardPlainly) {
    SoundPlayer::SetCameraMode(true);
    SoundPlayer::ApplyFilter(AudioFilterMode::Water, 1);
    Run(0.1);
    // Expected to undo both the camera mode and the water filter; the half second after it gives
    // the levels time to return.
    SoundPlayer::StopAllSFX();
    Run(0.5);
    EXPECT_EQ(Mixer::GetLevel("Volume_MapCamera"), 0);
    EXPECT_EQ(Mixer::GetLevel("NoFilter_Volume"), 0);
    EXPECT_EQ(Mixer::GetLevel("WaterFilter_Volume"), Mixer::silence);
}

TEST_F(SoundPlayerTest, PlaylistsGoOnAsTheirModeSays) {
    // Pieces are looked up below the content folder, so it points at the test's own folder until
    // the last line puts it back. An ASSERT in between would skip that line.
    const auto before = Files::Content();
    Files::UseContent(folder);
    std::filesystem::create_directories(folder / "sound/music");
    for (const char* name : {"first", "second"}) {
        // One second for two channels at 32000 samples each.
        std::vector<float> silence(2 * 32000);
        SoundWriter writer(folder / "sound/music" / (std::string(name) + ".ogg"),
                           {.channels = 2, .rate = 32000, .quality = 0.3});
        writer.Write(silence.data(), 32000);
    }
    const struct {
        PlaylistPlayMode mode;
        const char* heard;
    } cases[] = {{PlaylistPlayMode::Sequential_Loop, "first second first second "},
                 {PlaylistPlayMode::Sequential_LoopLastTrack, "first second second second "},
                 {PlaylistPlayMode::Random, ""}};
    MusicPlayer& music = scene.Add("Music").Add<MusicPlayer>();
    for (const auto& [mode, wanted] : cases) {
        music.Play({mode, {"first", "second"}});
        std::string heard, last;
        // Each turn lasts 30 + 31 frames, about 1.02 s, and looks in its middle. With pieces of
        // one second the looks fall near 0.5, 1.5, 2.5 and 3.5 s, each well inside a different
        // piece.
        for (int second = 0; second < 4; ++second) {
            Run(0.5);
            const std::string now = music.CurrentPiece();
            EXPECT_TRUE(mode != PlaylistPlayMode::Random || now != last) << "twice in a row";
            heard += (last = now) + " ";
            Run(0.52);
        }
        if (*wanted) { EXPECT_EQ(heard, wanted); }
    }
    Files::UseContent(before);
}

// Names in the code and in the content have their sounds.
TEST(SoundNames, AllLeadToASound) {
    const std::filesystem::path root = SOURCE_FOLDER;
    const std::string recipes = Files::ReadText(root / "content/sound/sounds.txt");
    // Matches calls such as PlaySFXClip({"explosion" in code and the four keys in content; the
    // first group is the name.
    const std::regex calls(R"rx((?:Play\w+Clip\(\{|"(?:audioConfig|outOfFuelAudio|deploy_SFX|clip)": )"(\w+)")rx");
    const auto has = [&](const std::string& name) {
        // The newline before and the space after pin down the whole name, so a longer name that
        // begins the same doesn't count.
        return recipes.find("\nsound " + name + " ") != std::string::npos;
    };
    int count = 0;
    for (const char* folder : {"game", "content/parts", "content/planets"})
        for (const auto& file : std::filesystem::recursive_directory_iterator(root / folder)) {
            if (!file.is_regular_file()) continue;
            const std::string text = Files::ReadText(file.path());
            // A name may also stand for a pair, and then both its _Bay and its _Flight sound must
            // exist.
            for (std::sregex_iterator found(text.begin(), text.end(), calls), end; found != end; ++found, ++count)
                EXPECT_TRUE(has((*found)[1].str()) ||
                            (has((*found)[1].str() + "_Bay") && has((*found)[1].str() + "_Flight")))
                    << file.path() << ": " << (*found)[1];
        }
    // Without this, a pattern that no longer matches would pass with nothing checked.
    EXPECT_GT(count, 20);
}
