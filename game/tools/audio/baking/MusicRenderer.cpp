/*
 * Plays a MusicRecipe into stereo samples. ReadScore turns beats into seconds and gathers equal
 * notes, so RenderMusic renders each voice, pitch and length once and adds it at every stroke. The
 * room, the cut of the lows, the ends and the peak then work on the whole mix, in that order.
 */
#include "game/tools/audio/baking/MusicRenderer.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "game/tools/audio/baking/Chance.h"
#include "game/tools/audio/baking/Room.h"

namespace {
// A gain; notes below it are left out.
constexpr double softest = 0.002;
constexpr double latest = 0.012;  // seconds that a player is late at most

struct Stroke {
    double time, gain, pan;  // seconds
};
// Equal notes are rendered once: voice, pitch, hundredths of a second.
using Score = std::map<std::tuple<std::string, int, long>, std::vector<Stroke>>;

Score ReadScore(const MusicRecipe& piece) {
    Score score;
    const double beat = 60 / piece.bpm;
    std::uint32_t seed = Chance::SeedOf(piece.name);
    for (const MusicTrack& track : piece.tracks) {
        seed += 1000;
        std::uint32_t n = 0;
        for (const Tone& note : track.notes) {
            // The gain curve is read once, at the note's start, so it does not move while the note
            // sounds.
            const double gain = track.gain.At(note.beat) * note.loudness;
            if (gain < softest) continue;
            ++n;
            // Length in hundredths of a second: 1.5 beats at 90 bpm are 1 second, so 100. Small
            // chance delays and changes of gain, up to 12 percent, keep the playing from being
            // stiff.
            score[{track.voice, note.pitch, std::lround(note.length * beat * 100)}].push_back(
                {note.beat * beat + latest * Chance::Share(seed, n), gain * (1 + 0.12 * Chance::Swing(seed + 1, n)),
                 track.pan});
        }
    }
    return score;
}
}

Samples RenderMusic(const MusicRecipe& piece, const Voices& voices, double rate) {
    // Leaves time for the echo: 64 beats at 120 bpm with a room of 3 seconds make 36 seconds.
    const double seconds = piece.beats * 60 / piece.bpm + (piece.loop || piece.cut ? 0 : piece.roomTime + 1);
    const std::size_t count = std::size_t(std::lround(seconds * rate));
    Samples all = Samples::Silence(count, true);
    const SoundRenderer renderer(voices, rate);
    for (const auto& [note, strokes] : ReadScore(piece)) {
        const auto& [voice, pitch, length] = note;
        const Samples sounding = renderer.RenderVoice(voices.at(voice), 440 * std::pow(2, (pitch - 69) / 12.0),
                                                      double(length) / 100, Chance::SeedOf(voice), true);
        for (const Stroke& stroke : strokes) {
            // Only the far side gets softer: a pan of 0.5 gives left 0.5 and right 1.
            const double left = stroke.gain * std::min(1.0, 1 - stroke.pan),
                         right = stroke.gain * std::min(1.0, 1 + stroke.pan);
            const std::ptrdiff_t at = std::lround(stroke.time * rate);
            // In a loop, what rings on past the end is heard at the beginning.
            const std::ptrdiff_t end = piece.loop ? at + std::ptrdiff_t(sounding.size()) : 1;
            // Each round adds the sound one loop earlier: in 10 seconds, one of 5 that starts at 9
            // is added at 9 and at -1. Without a loop there is a single round.
            for (std::ptrdiff_t back = 0; back < end; back += std::ptrdiff_t(count))
                all.Add(sounding, at - back, left, right);
        }
    }
    // A loop goes through the room twice; the second time, the first one's echo is in it.
    if (piece.loop)
        for (std::vector<float>* side : {&all.left, &all.right}) {
            side->resize(2 * count);
            std::copy_n(side->begin(), count, side->begin() + std::ptrdiff_t(count));
        }
    if (piece.roomTime > 0) Room(rate, piece.roomTime, piece.roomMix, piece.roomDamp).Add(all.left, &all.right);
    all.CutLows(rate, 25);
    if (piece.loop) all.Keep(count, count);
    else if (!piece.cut) all.FadeOut(std::size_t(0.03 * rate));
    // Last, because every step before it can change the peak.
    all.ScaleToPeak(piece.peak);
    return all;
}
