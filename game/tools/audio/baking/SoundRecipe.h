// Recipes of sounds, as they stand in content/sound/sounds.txt:
//
//   voice NAME length release             a building block; inside, f is the pitch asked for
//   sound NAME seconds peak [loop] [stereo]
//     [@start] source numbers | step numbers | step numbers
//
// The indented layers are added up; `mix` takes all above it out of the sum. Seconds, hertz and decibels.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

// "200", "2f" or a curve: "0>1@.01>.001@.3" goes to 1 in 0.01 s, then to 0.001 in another 0.3 s.
// "~depth/rate" makes it wander, "^depth/rate" sway.
struct RecipeNumber {
    struct Point {
        double value;
        bool timesPitch;
        double after;  // since the point before
    };
    std::vector<Point> points;
    double depth = 0, rate = 0;
    bool sways = false;

    static RecipeNumber Parse(std::string_view word);
    double Start(double pitch = 1) const { return points[0].value * (points[0].timesPitch ? pitch : 1); }
    double At(double time, double pitch = 1) const;  // without wandering and swaying
    bool IsSteady() const { return points.size() == 1 && depth == 0; }
};

struct RecipeStep {
    std::string name, voice;
    std::vector<RecipeNumber> numbers;
    double Number(std::size_t index, double fallback, double pitch = 1) const {
        return index < numbers.size() ? numbers[index].Start(pitch) : fallback;
    }
};

struct RecipeLayer {
    double start = 0;
    std::vector<RecipeStep> steps;  // the first is the source
};

struct VoiceRecipe {
    std::string name, text;
    double length = 0, release = 0;
    std::vector<RecipeLayer> layers;
};
using Voices = std::map<std::string, VoiceRecipe>;

struct SoundRecipe {
    std::string name, text;
    double seconds = 0, peak = 0;
    bool loop = false, stereo = false;
    std::vector<RecipeLayer> layers;
};

// One head line with the indented lines below it, without comments.
struct RecipeBlock {
    struct Line {
        int number;
        std::vector<std::string> words;
        std::string text;
    };
    Line head;
    std::vector<Line> lines;
    std::string Text() const;
    bool Has(std::string_view word) const;  // at the end of the head line

    static std::vector<RecipeBlock> Read(std::string_view text);
};

struct SoundBook {
    Voices voices;
    std::vector<SoundRecipe> sounds;
    static SoundBook Read(std::string_view text);  // throws with the line: "line 12: ..."
};
VoiceRecipe ReadVoice(const RecipeBlock& block);
double ReadRecipeNumber(const std::string& word);

// The text of a voice with that of all voices in it: what its sound depends on.
std::string TextOfVoice(const std::string& name, const Voices& voices);
std::string TextOfVoices(const std::vector<RecipeLayer>& layers, const Voices& voices);
