/*
 * Reads the text of voices, phrases and pieces into a MusicBook. MusicBook::Read takes the blocks
 * in order, Expand replaces phrases by their words, and ReadLine uses each line of a piece for the
 * room, the chords or a track, whose notes TrackReader works out in beats. Order matters: a
 * phrase, voice or chord line must stand before the lines that use it. Mistakes are thrown where
 * they are found, and MusicBook::Read puts the line number in front. Chance comes from seeds made
 * of the piece's name, so the same text gives the same notes.
 */
#include "game/tools/audio/baking/MusicRecipe.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <stdexcept>

#include "game/tools/audio/baking/Chance.h"

namespace {
using Words = std::vector<std::string>;

// "F#4" is 66
int PitchOf(const std::string& note) {
    // Semitones above C. The octave begins at C, not A, so A and B have the highest numbers.
    constexpr int steps[] = {9, 11, 0, 2, 4, 5, 7};  // A to G
    const bool sharp = note.size() == 3 && note[1] == '#';
    // The length is tested first, so an empty note is refused before its letters are looked at.
    if ((note.size() != 2 && !sharp) || note[0] < 'A' || note[0] > 'G' || note.back() < '0' || note.back() > '9')
        throw std::runtime_error("\"" + note + "\" is no note");
    // F#4 is 5 + 1 + 12 * 5 = 66. A sharp may cross into the next octave: B#4 is 72, the same as
    // C5.
    return steps[note[0] - 'A'] + sharp + 12 * (note.back() - '0' + 1);
}

// "A4,D5:1.5": the notes, and beats where some are given
struct Sounding {
    std::vector<int> pitches;  // none: a rest
    double beats = 0;
};
// `beats` holds where the word gives none. "A4,D5:1.5" gives the pitches 69 and 74 for 1.5 beats.
Sounding ReadSounding(const std::string& word, double beats) {
    Sounding read{{}, beats};
    const auto colon = std::min(word.find(':'), word.size());
    if (colon < word.size()) read.beats = ReadRecipeNumber(word.substr(colon + 1));
    // Written as a negation so that a NaN is refused too. Callers rely on lengths above 0 to move
    // forward.
    if (!(read.beats > 0)) throw std::runtime_error(word + ": how many beats?");
    const std::string notes = word.substr(0, colon);
    if (notes == ".") return read;
    // Runs up to and including the end, so a comma with nothing after it reaches PitchOf as an
    // empty note and throws.
    for (std::size_t at = 0; at <= notes.size();) {
        const auto comma = std::min(notes.find(',', at), notes.size());
        read.pitches.push_back(PitchOf(notes.substr(at, comma - at)));
        at = comma + 1;
    }
    return read;
}

// Lays the chords end to end, in rising order of beats, which ChordAt needs for its search. The
// last one is not cut: chords of 4 beats in a piece of 10 start at 0, 4 and 8, and the last ends
// at 12.
std::vector<Chord> ReadChords(const Words& words, double beats) {
    if (words.size() < 2) throw std::runtime_error("chords are missing");
    std::vector<Chord> chords;
    // A length of 0 is refused by ReadSounding, so the first chord must name its beats; later ones
    // take over the length before them.
    double beat = 0, length = 0;
    while (beat < beats)
        for (std::size_t i = 1; i < words.size() && beat < beats; ++i) {
            const Sounding read = ReadSounding(words[i], length);
            chords.push_back({read.pitches, beat, length = read.beats});
            beat += length;
        }
    return chords;
}

// Turns the words of one track line into notes. Words 0 to 3 are voice, mode, gain and pan; what
// follows belongs to the mode. It keeps references to words and chords, so it must not outlive
// them.
class TrackReader {
public:
    TrackReader(const Words& words, const std::vector<Chord>& chords, double beats, std::uint32_t seed)
        : words(words), chords(chords), beats(beats), seed(seed) {}

    MusicTrack Read() {
        if (words.size() < 4) throw std::runtime_error("a track goes: VOICE mode gain pan ...");
        MusicTrack track{words[0], RecipeNumber::Parse(words[2]), ReadRecipeNumber(words[3]), {}};
        if (words[1] == "hold") Hold();
        else if (words[1] == "line") Line();
        else if (words[1] == "arp") Arp();
        else if (words[1] == "drift") Drift();
        else throw std::runtime_error("there is no mode \"" + words[1] + "\"");
        track.notes = std::move(notes);
        return track;
    }

private:
    double Number(std::size_t index) const {
        if (index >= words.size()) throw std::runtime_error("\"" + words[1] + "\" has too few numbers");
        return ReadRecipeNumber(words[index]);
    }
    double Step() const {
        const double step = Number(4);
        // Arp and Drift count steps until the piece ends; with a step of 0 they would never get
        // there.
        if (!(step > 0)) throw std::runtime_error("a step is above 0 beats");
        return step;
    }
    const Chord& ChordAt(double beat) const {
        if (chords.empty()) throw std::runtime_error("chords come before those who play them");
        // Finds the first chord that starts later; the one before it is sounding. The small
        // addition lets a step that rounding put just short of a chord's start have that chord:
        // 3.9999999 counts as 4.
        const auto next = std::upper_bound(chords.begin(), chords.end(), beat + 1e-6,
                                           [](double at, const Chord& chord) { return at < chord.beat; });
        return next == chords.begin() ? chords.front() : *(next - 1);
    }

    void Hold() {
        for (const Chord& chord : chords)
            for (const int pitch : chord.pitches) notes.push_back({pitch, chord.beat, chord.length});
    }

    // Notes follow each other, and "@" jumps to a beat. A length holds until another is given:
    // "A4:2 . @8 C5" plays A4 at 0, rests for 2 beats, and plays C5 at 8 for 2 beats.
    void Line() {
        double beat = 0, length = 1;
        for (std::size_t i = 4; i < words.size(); ++i) {
            if (words[i][0] == '@') {
                beat = ReadRecipeNumber(words[i].substr(1));
                continue;
            }
            const Sounding read = ReadSounding(words[i], length);
            length = read.beats;
            for (const int pitch : read.pitches) notes.push_back({pitch, beat, length});
            beat += length;
        }
    }

    void Arp() {
        const double step = Step(), length = Number(5);
        const std::size_t count = words.size() - 6;
        // Keeps count above 0, as the pattern is repeated by k % count.
        if (words.size() < 7) throw std::runtime_error("a pattern is missing");
        // Each time is k * step and not a running sum, so rounding errors do not add up. The
        // margin keeps a step that falls on the very end from being played.
        for (std::size_t k = 0; double(k) * step < beats - 1e-6; ++k) {
            if (words[6 + k % count] == ".") continue;
            const int wanted = int(Number(6 + k % count));
            const std::vector<int>& pitches = ChordAt(double(k) * step).pitches;
            if (pitches.empty() || wanted < 0) continue;
            // Numbers past the chord's last pitch go on an octave higher: with three pitches, 4 is
            // the second one plus 12 semitones.
            const int pitch = pitches[wanted % pitches.size()] + 12 * int(wanted / pitches.size());
            // The first step of each round of the pattern is stressed.
            notes.push_back({pitch, double(k) * step, length, k % count ? 0.8 : 1});
        }
    }

    // A wandering melody: at each step chance decides whether a note sounds, and it is picked from
    // the chord's pitches near the last one.
    void Drift() {
        if (words.size() != 9) throw std::runtime_error("\"drift\" goes: step length chance low high");
        const double step = Step(), length = Number(5), chance = Number(6);
        const int low = PitchOf(words[7]), high = PitchOf(words[8]);
        double last = (low + high) / 2.0;
        for (std::uint32_t k = 0; k * step < beats - 1e-6; ++k) {
            // Three seeds keep the choices of whether, which and how loud apart. A chance of 0.3
            // lets about three steps in ten sound.
            if (Chance::Share(seed + 2, k) >= chance) continue;
            std::vector<int> near;
            for (int pitch = low; pitch <= high; ++pitch)
                if (std::abs(pitch - last) <= 7 && pitch != last && IsIn(ChordAt(k * step), pitch))
                    near.push_back(pitch);
            // No pitch of the chord is in reach, so the step stays silent and `last` stays as it
            // was.
            if (near.empty()) continue;
            // Share is below 1, so the index stays below the size: 0.5 among five takes number 2.
            const int pitch = near[std::size_t(Chance::Share(seed + 3, k) * double(near.size()))];
            last = pitch;
            notes.push_back({pitch, k * step, length, 0.6 + 0.4 * Chance::Share(seed + 4, k)});
        }
    }
    // True in any octave, above or below: 50 and 74 differ by -24, which also leaves no remainder.
    static bool IsIn(const Chord& chord, int pitch) {
        return std::any_of(chord.pitches.begin(), chord.pitches.end(),
                           [&](int one) { return (pitch - one) % 12 == 0; });
    }

    const Words& words;
    const std::vector<Chord>& chords;
    const double beats;
    const std::uint32_t seed;
    std::vector<Tone> notes;
};

// Puts the phrases in: $walk, $low8*5
Words Expand(const Words& words, const std::map<std::string, Words>& phrases) {
    // One pass is enough, because MusicBook::Read stores phrases already expanded. So a phrase can
    // hold only earlier ones and cannot contain itself without end.
    Words all;
    for (const std::string& word : words) {
        if (word[0] != '$') {
            all.push_back(word);
            continue;
        }
        const auto star = std::min(word.find('*'), word.size());
        const auto phrase = phrases.find(word.substr(1, star - 1));
        if (phrase == phrases.end()) throw std::runtime_error("there is no phrase " + word);
        const double times = star < word.size() ? ReadRecipeNumber(word.substr(star + 1)) : 1;
        // A fraction rounds up: 2.5 puts the phrase in three times. Zero or less puts in nothing.
        for (int i = 0; i < times && i < 1000; ++i) all.insert(all.end(), phrase->second.begin(), phrase->second.end());
    }
    return all;
}

MusicRecipe ReadHead(const RecipeBlock& block) {
    const std::string& text = block.head.text;
    const auto first = text.find('"'), last = text.rfind('"');
    // Equal both when there is no quote and when there is only one.
    if (first == last) throw std::runtime_error("a title in \"\" is missing");
    // A title may hold spaces, so only what follows it is split into words. The two words put in
    // front keep bpm, beats and peak at the places 2, 3 and 4.
    const auto after = RecipeBlock::Read("music rest " + text.substr(last + 1))[0].head.words;
    if (after.size() < 5) throw std::runtime_error("music goes: music NAME \"Title\" bpm beats peak [loop] [cut]");
    MusicRecipe piece{
        .name = block.head.words[1], .title = text.substr(first + 1, last - first - 1), .text = text + "\n"};
    piece.bpm = ReadRecipeNumber(after[2]);
    piece.beats = ReadRecipeNumber(after[3]);
    piece.peak = ReadRecipeNumber(after[4]);
    piece.loop = block.Has("loop");
    piece.cut = block.Has("cut");
    if (!(piece.bpm >= 10 && piece.beats > 0 && piece.beats / piece.bpm <= 20))
        throw std::runtime_error("a piece lasts up to 20 minutes");
    return piece;
}

void ReadLine(const Words& words, MusicRecipe& piece, std::vector<Chord>& chords, const Voices& voices) {
    if (words[0] == "room") {
        if (words.size() < 3) throw std::runtime_error("a room goes: room T mix damp");
        piece.roomTime = ReadRecipeNumber(words[1]);
        piece.roomMix = ReadRecipeNumber(words[2]);
        if (words.size() > 3) piece.roomDamp = ReadRecipeNumber(words[3]);
    } else if (words[0] == "chords") chords = ReadChords(words, piece.beats);
    else {
        if (!voices.contains(words[0])) throw std::runtime_error("there is no voice \"" + words[0] + "\"");
        // Tracks are 1000 apart, so two that drift alike still differ. A track put in before
        // others changes their seeds, and with them their drifting notes.
        const std::uint32_t seed = Chance::SeedOf(piece.name) + 1000 * std::uint32_t(piece.tracks.size() + 1);
        piece.tracks.push_back(TrackReader(words, chords, piece.beats, seed).Read());
        // The voice's own text goes in as well, so a change to a voice also changes the text of
        // the pieces that use it.
        piece.text += TextOfVoice(words[0], voices);
    }
}
}

MusicBook MusicBook::Read(std::string_view text) {
    MusicBook book;
    std::map<std::string, Words> phrases;
    for (const RecipeBlock& block : RecipeBlock::Read(text)) {
        // Moves along with the lines of a piece, so that an error names the line at fault and not
        // the head.
        int line = block.head.number;
        try {
            const Words& words = block.head.words;
            if (words[0] == "voice") book.voices[words[1]] = ReadVoice(block);
            else if (words[0] == "let") phrases[words[1]] = Expand({words.begin() + 2, words.end()}, phrases);
            else if (words[0] == "music") {
                MusicRecipe piece = ReadHead(block);
                std::vector<Chord> chords;
                for (const RecipeBlock::Line& each : block.lines) {
                    line = each.number;
                    const Words all = Expand(each.words, phrases);
                    for (const std::string& word : all) piece.text += word + " ";
                    ReadLine(all, piece, chords, book.voices);
                }
                book.pieces.push_back(std::move(piece));
            } else throw std::runtime_error("voice, let or music is wanted");
        } catch (const std::exception& problem) {
            const std::string what = problem.what();
            // A message that already starts with a line number keeps it.
            throw std::runtime_error(what.starts_with("line ") ? what : "line " + std::to_string(line) + ": " + what);
        }
    }
    return book;
}
