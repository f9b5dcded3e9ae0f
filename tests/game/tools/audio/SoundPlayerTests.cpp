/*
 * Plays sounds and music in running frames and measures what comes out, by loudness, peak or mixer
 * level; a second group compares the sound names in code and content with the recipes by text
 * search. Run records the output of the frames it steps through and hands back the samples. A test
 * therefore changes something, often lets a short Run pass so that the change itself stays out of
 * the measurement, and measures the next Run.
 */
#include "game/tools/audio/SoundPlayer.h"

#include <regex>
#include <set>

#include <gmock/gmock.h>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/RectTransform.h"
#include "game/tools/audio/ContinuousAudio.h"
#include "game/tools/audio/MusicPlayer.h"
#include "game/tools/audio/OneShotAudio.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/screens/ScreenModeLayout.h"
#include "tests/SourceFolder.h"
#include "tests/engine/TestScene.h"
#include "tests/engine/sound/HeardSound.h"

class SoundPlayerTest : public HeardSound {
protected:
    // Stands before the scene and the player because members are made in this order: the frame
    // state is reset before either exists, and once more after the test, which may have asked the
    // game to quit.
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
        // Rounds to whole frames: 0.52 s would be 31.2 of them and runs 31.
        for (int i = 0; i < int(std::lround(seconds * 60)); ++i) Frame::Run(1 / 60.0);
        Sound::Record(folder / "rest.wav");  // closes the first
        SoundReader reader(file);
        // The length counts pairs of left and right, so the buffer needs two floats for each.
        std::vector<float> heard(2 * reader.length());
        reader.Read(heard.data(), reader.length());
        return heard;
    }
    // Each call adds another object, so engines of earlier calls go on beside the new one.
    ContinuousAudio& Engine() {
        return scene.Add("engine").Add<ContinuousAudio>(
            [](ContinuousAudio& engine) { engine.audioConfig = {"Engine"}; });
    }
};

TEST_F(SoundPlayerTest, AHundredExplosionsAndTenEnginesDontClip) {
    for (int i = 0; i < 10; ++i) Engine().SetPlaying(true, 1);
    Run(0.3);
    // All hundred are asked for before the next frame runs, the worst case for the peak.
    for (int i = 0; i < 100; ++i) SoundPlayer::PlaySFXClip({"explosion"}, Double3(i, 0, 0));
    const std::vector<float> heard = Run(2);
    EXPECT_LT(Peak(heard), 0.98);  // at 1, the limiter cuts off what comes too suddenly
    EXPECT_GT(Loudness(heard), -20);
}

TEST_F(SoundPlayerTest, ManyEqualEnginesLeaveRoomForTheMusic) {
    const auto hear = [&](int engines) {
        // Engines add up over the calls: hear(2) measures 3 of them and hear(9) measures 12.
        for (int i = 0; i < engines; ++i) Engine().SetPlaying(true, 1);
        Run(0.3);
        return Loudness(Run(3));
    };
    const double one = hear(1), three = hear(2);
    // Three equal sources carry three times the power of one, and 10 * log10(3) is 4.8 dB. By the
    // same sum twelve would be 6 dB above three, but from there on the level has to stay.
    EXPECT_NEAR(three, one + 4.8, 1.5);
    EXPECT_NEAR(hear(9), three, 1.5);
}

TEST_F(SoundPlayerTest, AnInterfaceSoundRingsOutBesideTheNext) {
    SoundPlayer::PlayUIClip({"partSnapHeavy"});
    Run(0.1);
    SoundPlayer::PlayUIClip({"click"});
    Run(0.1);
    // Heard here is the time from 0.2 to 0.3 s after the heavy snap began; its tail has to be
    // there although the click came in between.
    EXPECT_GT(Loudness(Run(0.1)), -50);
}

TEST_F(SoundPlayerTest, AnEngineFollowsItsThrottleAndEndsWithItsPart) {
    ContinuousAudio& engine = Engine();
    engine.SetPlaying(true, 0.1f);
    Run(0.3);
    const double low = Loudness(Run(2));
    engine.SetPlaying(true, 1);
    Run(0.1);
    // The throttle acts on the amplitude: from 0.1 to 1 is tenfold, and 20 * log10(10) is 20 dB.
    EXPECT_NEAR(Loudness(Run(2)), low + 20, 2);
    // The engine goes without a SetPlaying(false), so its end alone has to silence it. The
    // reference must not be used after this.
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
    // One engine starts and the other stops while nothing is heard; both changes have to be in
    // force once the pause ends.
    after.SetPlaying(true, 1);
    before.SetPlaying(false, 0);
    EXPECT_LT(Loudness(Run(0.2)), -80);
    SoundPlayer::SetPaused(false);
    Run(0.1);
    EXPECT_GT(Loudness(Run(0.2)), -40);
    // Now the only engine that should still run stops. Had the other missed its stop during the
    // pause, it would be heard below.
    after.SetPlaying(false, 0);
    Run(0.1);
    EXPECT_LT(Loudness(Run(0.2)), -80);
}

TEST_F(SoundPlayerTest, ANewSceneIsHeardPlainly) {
    SoundPlayer::SetCameraMode(true);
    SoundPlayer::ApplyFilter(AudioFilterMode::Water, 1);
    Run(0.1);
    // Has to take back the camera mode and the water filter as well, not just end sounds; the
    // levels have half a second to get there.
    SoundPlayer::StopAllSFX();
    Run(0.5);
    EXPECT_EQ(Mixer::GetLevel("Volume_MapCamera"), 0);
    EXPECT_EQ(Mixer::GetLevel("NoFilter_Volume"), 0);
    EXPECT_EQ(Mixer::GetLevel("WaterFilter_Volume"), Mixer::silence);
}

TEST_F(SoundPlayerTest, PlaylistsGoOnAsTheirModeSays) {
    // The content folder is a setting outside this fixture, so it is kept here and put back at the
    // end for the tests that follow.
    const auto before = Files::Content();
    Files::UseContent(folder);
    std::filesystem::create_directories(folder / "sound/music");
    for (const char* name : {"first", "second"}) {
        // One second in two channels: 32000 pairs make 64000 floats, and Write counts the pairs.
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
        // A piece lasts 1 s, and a turn runs 30 + 31 frames, or 1.017 s. The name is thus read at
        // about 0.5, 1.52, 2.53 and 3.55 s, each time well inside the next piece.
        for (int second = 0; second < 4; ++second) {
            Run(0.5);
            const std::string now = music.CurrentPiece();
            // Only the random mode is held to this; Sequential_LoopLastTrack repeats its last
            // piece by design.
            EXPECT_TRUE(mode != PlaylistPlayMode::Random || now != last) << "twice in a row";
            heard += (last = now) + " ";
            Run(0.52);
        }
        if (*wanted) { EXPECT_EQ(heard, wanted); }
    }
    Files::UseContent(before);
}

TEST_F(SoundPlayerTest, APieceIsNamedOnceThePlayerHasReadWhatMatters) {
    MsgDrawer::AddTo(Canvas::New(scene).rect(), {}, {});
    std::string told;
    MsgDrawer::onShow.Add(&player, [&](const std::string& text, bool) { told = text; });
    MusicPlayer& music = scene.Add("Music").Add<MusicPlayer>();
    MsgDrawer::ShowMsg("Parachute armed");
    music.Play({PlaylistPlayMode::Random, {"reentry"}});
    // The name of the piece has to wait for more than 2 s behind the earlier message, and to show
    // before 3 s are over.
    Run(2);
    EXPECT_EQ(told, "Parachute armed");
    Run(1);
    EXPECT_THAT(told, testing::StartsWith("Now playing"));
}

TEST_F(SoundPlayerTest, ADoorSoundsOtherwiseInTheBuildingBay) {
    OneShotAudio& door =
        scene.Add("door").Add<OneShotAudio>([](OneShotAudio& door) { door.audioConfig = {"hatchOpen"}; });
    // Measures the first half second alone, then lets 2 s pass so that one door sound does not run
    // into the next.
    const auto hear = [&] {
        door.Play();
        const std::vector<float> heard = Run(0.5);
        Run(2);
        return Loudness(heard);
    };
    const double outside = hear();
    // That the pointer is set is what counts as being in the bay. It outlives the test unless
    // cleared, and the door it points to does not.
    SceneState::buildManager = &door;  // any component of that scene
    const double inBay = hear();
    SceneState::buildManager = nullptr;
    EXPECT_GT(outside, -60);
    EXPECT_GT(inBay, -60);
    // A difference in level shows that two different sounds were played, not one twice.
    EXPECT_GT(std::abs(outside - inBay), 0.2);
}

TEST_F(SoundPlayerTest, NothingBeginsOrEndsWhileTheGameCloses) {
    ContinuousAudio& engine = Engine();
    engine.SetPlaying(true, 1);
    Run(0.2);
    const double before = Loudness(Run(2));
    // From here on requests have to be ignored: the engine keeps its level though told to stop,
    // and the explosion adds nothing.
    Frame::AskToQuit();
    engine.SetPlaying(false, 0);
    SoundPlayer::StopAllSFX();
    SoundPlayer::PlaySFXClip({"explosion"}, Double3::zero);
    EXPECT_NEAR(Loudness(Run(2)), before, 2);
}

// Names in the code and in the content have their sounds, and each sound has somebody who plays it.
class SoundNames : public testing::Test {
protected:
    const std::filesystem::path root = sourceFolder;
    const std::string recipes = Files::ReadText(root / "content/sound/sounds.txt");

    // Gives the first group of each match in order of appearance, so a pattern needs one pair of
    // capturing brackets.
    static std::vector<std::string> All(const std::string& text, const char* pattern) {
        const std::regex wanted(pattern);
        std::vector<std::string> found;
        for (std::sregex_iterator i(text.begin(), text.end(), wanted), end; i != end; ++i) found.push_back((*i)[1]);
        return found;
    }
    void ForEachText(const std::function<void(const std::string& file, const std::string& text)>& read) const {
        // These folders have to exist under the root, as the directory iterator throws on a
        // missing one.
        for (const char* folder : {"game", "content/parts", "content/planets", "content/effects"})
            for (const auto& file : std::filesystem::recursive_directory_iterator(root / folder))
                if (const auto kind = file.path().extension(); kind == ".cpp" || kind == ".h" || kind == ".json")
                    read(file.path(), Files::ReadText(file.path()));
    }
};

TEST_F(SoundNames, AllLeadToASound) {
    int count = 0;
    const auto check = [&](const std::string& file, const std::string& name) {
        ++count;
        // The line break before and the space after make this a match of the whole name: a longer
        // name with the same beginning does not count. The sound line therefore needs a line above
        // it.
        EXPECT_NE(recipes.find("\nsound " + name + " "), std::string::npos) << file << ": " << name;
    };
    ForEachText([&](const std::string& file, const std::string& text) {
        // First takes what stands between the braces of a call, then each quoted word in it, so a
        // call that chooses between two names has both checked.
        for (const std::string& call : All(text, R"rx(Play\w+(?:Clip|SFX)\(\{([^}]*)\})rx"))
            for (const std::string& name : All(call, R"rx("(\w+)")rx")) check(file, name);
        const char* fields = R"rx("(?:outOfFuelAudio|deploy_SFX|separationAudio|clip|audioClip)": ?"(\w+)")rx";
        for (const std::string& name : All(text, fields)) check(file, name);
        for (const std::string& name : All(text, R"rx("ContinuousAudio", "audioConfig": "(\w+)")rx")) check(file, name);
        // A one-shot name stands for a pair: hatchOpen needs both hatchOpen_Bay and
        // hatchOpen_Flight.
        for (const std::string& name : All(text, R"rx("OneShotAudio", "audioConfig": "(\w+)")rx"))
            for (const char* place : {"_Bay", "_Flight"}) check(file, name + place);
    });
    // If the patterns stopped matching, no name would be checked and the test would pass empty;
    // this count prevents that.
    EXPECT_GT(count, 60);
}

TEST_F(SoundNames, NoSoundIsForgotten) {
    std::set<std::string> silent;
    // Folds both variants of a pair into the name that the data uses. Without a suffix, find gives
    // npos and the whole name stays.
    for (const std::string& name : All(recipes, R"rx(\nsound (\w+))rx"))
        silent.insert(name.substr(0, std::min(name.find("_Bay"), name.find("_Flight"))));
    ForEachText([&](const std::string&, const std::string& text) {
        // Looser than the test above: a quoted word counts as a use wherever it stands.
        for (const std::string& word : All(text, R"rx("(\w+)")rx")) silent.erase(word);
    });
    EXPECT_THAT(silent, testing::IsEmpty());
}
