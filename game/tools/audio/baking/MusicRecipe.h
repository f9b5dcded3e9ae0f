// Recipes of music, as they stand in content/sound/music.txt:
//
//   let NAME words                        a phrase: $NAME puts it in, $NAME*3 three times
//   music NAME "Title" bpm beats peak [loop] [cut]
//     room T mix damp                     over everything, at the end
//     chords D3,A3,E4:4 …                 notes:beats; from the start again until the piece ends
//     VOICE mode gain pan …               gain is a curve over beats, read at each note's start
#pragma once

#include <cstdint>

#include "game/tools/audio/baking/SoundRecipe.h"

struct Tone {
    int pitch;            // in semitones, A4 is 69
    double beat, length;  // in beats
    double loudness = 1;
};

struct Chord {
    std::vector<int> pitches;
    double beat, length;
};

struct MusicTrack {
    std::string voice;
    RecipeNumber gain;
    double pan = 0;
    std::vector<Tone> notes;
};

struct MusicRecipe {
    std::string name, title, text;  // the text holds all that counts, phrases put in
    double bpm = 60, beats = 0, peak = 0;
    bool loop = false, cut = false;
    double roomTime = 0, roomMix = 0, roomDamp = 0.3;
    std::vector<MusicTrack> tracks;
};

struct MusicBook {
    Voices voices;
    std::vector<MusicRecipe> pieces;
    static MusicBook Read(std::string_view text);  // throws with the line
};
