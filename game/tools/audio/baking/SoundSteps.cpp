/*
 * Bakes the sounds and the music of a recipe text into a folder, one .ogg file for each piece.
 * BakeSounds and BakeMusic read the book and list its pieces with a key text, a format and a
 * function that renders; BakeAll shares them out and calls that function only where the cache has
 * no result.
 */
#include "game/tools/audio/baking/SoundSteps.h"

#include <atomic>

#include "engine/baking/BakeCache.h"
#include "engine/files/Files.h"
#include "engine/sound/SoundFile.h"
#include "engine/tasks/Task.h"
#include "game/tools/audio/baking/MusicRenderer.h"

namespace {
constexpr char version[] = "sound 1\n";  // raise it when the same recipe gives other samples

// The recipe must hold all text that the samples depend on, or a change would go unnoticed.
struct Piece {
    std::string name, recipe;
    SoundFormat format;
    std::function<Samples()> render;
};

void Write(const std::filesystem::path& file, const SoundFormat& format, const Samples& samples) {
    std::vector<float> mixed;
    // Stereo is written as left, right, left, right, so it takes two values for each sample.
    mixed.reserve(samples.size() * std::size_t(format.channels));
    for (std::size_t i = 0; i < samples.size(); ++i) {
        mixed.push_back(samples.left[i]);
        if (samples.isStereo()) mixed.push_back(samples.right[i]);
    }
    SoundWriter writer(file, format);
    writer.Write(mixed.data(), samples.size());
    writer.Finish();
}

// Only those whose recipe changed; each core takes the next one as soon as it is free.
void BakeAll(const std::vector<Piece>& pieces, const std::filesystem::path& folder) {
    std::filesystem::create_directories(folder);
    std::atomic<std::size_t> next = 0;
    Tasks::InParallel(pieces.size(), [&](std::size_t, std::size_t) {
        // The atomic count hands each index to one worker only.
        for (std::size_t i; (i = next++) < pieces.size();) {
            const Piece& piece = pieces[i];
            const std::filesystem::path file = folder / (piece.name + ".ogg");
            // The format is not in this key, so another rate or quality needs a new version too.
            const BakeCache cache(version + piece.recipe);
            if (cache.Take(file)) continue;
            Write(file, piece.format, piece.render());
            cache.Keep(file);
        }
    });
}
}

void BakeSounds(BakeJob& job) {
    constexpr int rate = 48000;
    const SoundBook book = SoundBook::Read(Files::ReadText(job.source));
    std::vector<Piece> pieces;
    // The functions refer to the book instead of copying it, so it has to live until BakeAll is
    // done.
    for (const SoundRecipe& sound : book.sounds)
        pieces.push_back(
            {sound.name, sound.text + TextOfVoices(sound.layers, book.voices),
             SoundFormat{.channels = sound.stereo ? 2 : 1, .rate = rate, .quality = 0.4, .title = sound.name},
             [&] { return SoundRenderer(book.voices, rate).Render(sound); }});
    BakeAll(pieces, job.result);
}

void BakeMusic(BakeJob& job) {
    constexpr int rate = 32000;
    const MusicBook book = MusicBook::Read(Files::ReadText(job.source));
    std::vector<Piece> pieces;
    for (const MusicRecipe& music : book.pieces)
        pieces.push_back({music.name, music.text,
                          SoundFormat{.channels = 2, .rate = rate, .quality = 0.3, .title = music.title},
                          [&] { return RenderMusic(music, book.voices, rate); }});
    BakeAll(pieces, job.result);
}
