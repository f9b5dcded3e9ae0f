/*
 * Checks the text formats that sounds and music are written in: rendered samples against stored
 * numbers, the wording of parse errors, and the notes that a music text expands to. The first test
 * reads the real content/sound/sounds.txt, so whoever changes one of the recipes sampled there has
 * to renew its numbers. The other tests bring their own text.
 */
#include <algorithm>

#include <gtest/gtest.h>

#include "engine/files/Files.h"
#include "game/tools/audio/baking/MusicRecipe.h"
#include "game/tools/audio/baking/SoundRenderer.h"
#include "tests/SourceFolder.h"

namespace {
const std::filesystem::path folder = std::filesystem::path(sourceFolder) / "content/sound";
}

// Samples that another renderer of the same language gave
TEST(SoundRecipe, GivesTheSameSamplesEverywhere) {
    const SoundBook book = SoundBook::Read(Files::ReadText(folder / "sounds.txt"));
    const struct {
        const char* name;
        std::size_t sample;
        float value;
    } cases[] = {
        {"click", 20, 0.2275f}, {"click", 100, 0.2326f}, {"Thrusters", 50000, 0.0901f}, {"explosion", 1000, 0.5971f}};
    for (const auto& [name, sample, value] : cases) {
        SCOPED_TRACE(name);
        const auto sound = std::ranges::find(book.sounds, name, &SoundRecipe::name);
        ASSERT_NE(sound, book.sounds.end());
        // The sample numbers hold for 48000 samples a second only: there, sample 50000 lies just
        // past the first second.
        EXPECT_NEAR(SoundRenderer(book.voices, 48000).Render(*sound).left[sample], value, 0.0002f);
    }
}

TEST(SoundRecipe, NamesTheLineOfAMistake) {
    const struct {
        const char *text, *message;
    } cases[] = {
        {"sound horn 1 -3\n  whistle 3", "line 2: there is no source \"whistle\""},
        {"sound horn 1 -3\n  tone 300 | gain loud", "line 2: \"loud\" is no number"},
        {"sound horn 1 -3\n\n  play brass 3", "horn: there is no voice \"brass\""},
        {"sound horn 1", "line 1: a sound goes: sound NAME seconds peak [loop] [stereo]"},
    };
    for (const auto& [text, message] : cases) try {
            SoundBook::Read(text);
            // Reached only if Read accepted the faulty text, as a thrown error skips it.
            ADD_FAILURE() << text;
        } catch (const std::exception& problem) { EXPECT_STREQ(problem.what(), message); }
}

TEST(MusicRecipe, ReadsNotesFromChordsAndPhrases) {
    const MusicBook book = MusicBook::Read(
        "voice reed 1 1\n"
        "  tone f\n"
        "let up A4:2 B4\n"
        "music walk \"Walk\" 60 8 -3 loop\n"
        "  chords A3,C4:4 G3,B3\n"
        "  reed line 1 0 $up*2\n"
        "  reed arp 1 0 4 1 3\n"
        "  reed hold 1 0\n");
    // Writes a track as pitch@beat, the beat cut to a whole number.
    const auto notes = [&](std::size_t track) {
        std::string text;
        for (const Tone& note : book.pieces[0].tracks[track].notes)
            text += std::to_string(note.pitch) + "@" + std::to_string(int(note.beat)) + " ";
        return text;
    };
    // B4 has no length of its own and keeps the 2 beats of A4, so the phrase fills 4 beats and its
    // repeat begins at 4.
    EXPECT_EQ(notes(0), "69@0 71@2 69@4 71@6 ");
    // Note 3, counted from 0, runs past a chord of two and takes its second note an octave up: 60
    // + 12 = 72, then 59 + 12 = 71.
    EXPECT_EQ(notes(1), "72@0 71@4 ");
    EXPECT_EQ(notes(2), "57@0 60@0 55@4 59@4 ");
}
