/*
 * Turns the text of a recipe book into voices and sounds. RecipeBlock::Read cuts the text into
 * head lines with their indented lines, SoundBook::Read lets the first word of each head decide
 * between voice and sound, and each indented line becomes a layer of steps with their numbers.
 * Whatever cannot be read is thrown as a runtime_error. Voices are looked up only after all blocks
 * are read, so a recipe may play a voice that stands further down. The two TextOf functions follow
 * the same names from voice to voice and end only if no voice leads back to itself.
 */
#include "game/tools/audio/baking/SoundRecipe.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <sstream>
#include <stdexcept>

namespace {
// Whatever goes wrong in a line is told with its number.
template <class F> auto In(const RecipeBlock::Line& line, F read) {
    try {
        return read();
    } catch (const std::exception& problem) {
        throw std::runtime_error("line " + std::to_string(line.number) + ": " + problem.what());
    }
}

// The limits count numbers alone; the name of a voice is kept apart from them.
struct StepForm {
    const char* name;
    std::size_t least, most;  // numbers
    bool isSource, hasVoice;
};
constexpr std::size_t any = 1000;
constexpr StepForm forms[] = {
    {"tone", 1, 3, true, false},     {"white", 0, 0, true, false},  {"pink", 0, 0, true, false},
    {"dust", 1, 1, true, false},     {"hit", 1, 1, true, false},    {"play", 1, 2, true, true},
    {"scatter", 3, 4, true, true},   {"mix", 0, 0, true, false},    {"gain", 1, 1, false, false},
    {"low", 1, 2, false, false},     {"high", 1, 2, false, false},  {"band", 1, 2, false, false},
    {"modes", 3, any, false, false}, {"steep", 1, 1, false, false}, {"drive", 1, 1, false, false},
    {"pan", 1, 1, false, false},     {"room", 2, 3, false, false},
};

RecipeStep ReadStep(const std::vector<std::string>& words, bool isSource) {
    if (words.empty()) throw std::runtime_error("a step is missing");
    // The name and the place must both fit: "gain" at the head of a layer is no source, and "tone"
    // after a bar is no step.
    const auto form = std::find_if(std::begin(forms), std::end(forms), [&](const StepForm& one) {
        return words[0] == one.name && one.isSource == isSource;
    });
    if (form == std::end(forms))
        throw std::runtime_error("there is no " + std::string(isSource ? "source" : "step") + " \"" + words[0] + "\"");
    RecipeStep step{.name = words[0], .voice = {}, .numbers = {}};
    std::size_t next = 1;
    // A "play" without a voice leaves this empty, but then it has no numbers either and fails the
    // count below. So a step that needs a voice never gets through without a name.
    if (form->hasVoice && words.size() > 1) step.voice = words[next++];
    for (; next < words.size(); ++next) step.numbers.push_back(RecipeNumber::Parse(words[next]));
    // The numbers of "modes" come in threes: 6 pass, 7 do not.
    const bool complete = words[0] != "modes" || step.numbers.size() % 3 == 0;
    if (step.numbers.size() < form->least || step.numbers.size() > form->most || !complete)
        throw std::runtime_error("\"" + words[0] + "\" has too few or too many numbers");
    return step;
}

RecipeLayer ReadLayer(const RecipeBlock::Line& line) {
    return In(line, [&] {
        RecipeLayer layer;
        std::vector<std::string> words;
        std::size_t next = 0;
        // "@0.5" is taken off before the steps are read, so the source is still the first word of
        // its step. A line with nothing but a start ends in "a step is missing".
        if (line.words[0].starts_with("@")) layer.start = ReadRecipeNumber(line.words[next++].substr(1));
        const auto finish = [&] {
            layer.steps.push_back(ReadStep(words, layer.steps.empty()));
            words.clear();
        };
        // A bar counts only as a word of its own: in "200|gain" it would become part of a number
        // and be refused.
        for (; next < line.words.size(); ++next) {
            if (line.words[next] == "|") finish();
            else words.push_back(line.words[next]);
        }
        // No bar follows the last step. As an empty step throws, each layer read here has at least
        // its source, which the code that asks for steps[0] relies on.
        finish();
        return layer;
    });
}

std::vector<RecipeLayer> ReadLayers(const RecipeBlock& block) {
    std::vector<RecipeLayer> layers;
    for (const RecipeBlock::Line& line : block.lines) layers.push_back(ReadLayer(line));
    return layers;
}

SoundRecipe ReadSound(const RecipeBlock& block) {
    return In(block.head, [&] {
        const auto& words = block.head.words;
        if (words.size() < 4) throw std::runtime_error("a sound goes: sound NAME seconds peak [loop] [stereo]");
        const double seconds = ReadRecipeNumber(words[2]);
        if (!(seconds > 0 && seconds <= 600)) throw std::runtime_error("a sound lasts up to 600 s");
        return SoundRecipe{.name = words[1],
                           .text = block.Text(),
                           .seconds = seconds,
                           .peak = ReadRecipeNumber(words[3]),
                           .loop = block.Has("loop"),
                           .stereo = block.Has("stereo"),
                           .layers = {}};
    });
}

// Goes down through the voices that a layer plays and takes too great a depth for a circle,
// without noting where it has been. Eight voices inside each other pass; a ninth is refused, even
// in a straight chain. Voices that no sound reaches are not looked at.
void CheckVoices(const std::vector<RecipeLayer>& layers, const Voices& voices, const std::string& name, int depth = 0) {
    if (depth > 8) throw std::runtime_error(name + ": its voices play each other in a circle");
    for (const RecipeLayer& layer : layers) {
        const std::string& voice = layer.steps[0].voice;
        if (voice.empty()) continue;
        if (!voices.contains(voice)) throw std::runtime_error(name + ": there is no voice \"" + voice + "\"");
        CheckVoices(voices.at(voice).layers, voices, voice, depth + 1);
    }
}
}

double ReadRecipeNumber(const std::string& word) {
    double value = 0;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
    // The word must be used up to its last letter, so "3x" fails. The test for finite values is
    // needed because from_chars also reads "inf" and "nan".
    if (error != std::errc() || end != word.data() + word.size() || !std::isfinite(value))
        throw std::runtime_error("\"" + word + "\" is no number");
    return value;
}

RecipeNumber RecipeNumber::Parse(std::string_view word) {
    RecipeNumber number;
    // The ending is cut off first, as it belongs to the whole curve and not to its last point:
    // "200~0.1/3" gives depth 0.1, rate 3 and leaves "200" for the loop below.
    if (const auto live = word.find_first_of("~^"); live != word.npos) {
        const std::string ending(word.substr(live + 1));
        const auto slash = ending.find('/');
        if (slash == ending.npos) throw std::runtime_error("a depth needs a rate: " + std::string(word));
        number.sways = word[live] == '^';
        number.depth = ReadRecipeNumber(ending.substr(0, slash));
        number.rate = ReadRecipeNumber(ending.substr(slash + 1));
        word = word.substr(0, live);
    }
    while (true) {
        const auto end = std::min(word.find('>'), word.size());
        std::string value(word.substr(0, end));
        Point point{0, false, 0};
        // The time goes before the "f" is looked for, since "2f@.1" has its "f" in front of the
        // "@".
        if (const auto at = value.find('@'); at != value.npos) {
            point.after = ReadRecipeNumber(value.substr(at + 1));
            value.resize(at);
        }
        if (value.ends_with("f")) {
            point.timesPitch = true;
            value.pop_back();
            // A bare "f" means the pitch itself, 1 times f.
            if (value.empty()) value = "1";
        }
        point.value = ReadRecipeNumber(value);
        number.points.push_back(point);
        // Without a further ">" the word is done. One at the very end, as in "5>", leaves an empty
        // value, which is refused, so a parsed number has at least one point.
        if (end == word.size()) return number;
        word.remove_prefix(end + 1);
    }
}

// Between two values above 0 it moves by equal ratios, else straight.
double RecipeNumber::At(double time, double pitch) const {
    // Walks from point to point and takes each stretch off the time. For "1>.01@2" at 1 s, part is
    // 0.5 and the result 0.1, the middle in ratios, not 0.505. The time of the first point is not
    // used, and after the last point its value stays.
    double before = Start(pitch);
    for (std::size_t i = 1; i < points.size(); ++i) {
        const double value = points[i].value * (points[i].timesPitch ? pitch : 1), after = points[i].after;
        // A stretch of 0 s is passed over here for any time from 0 on, so it makes a jump and is
        // never divided by.
        if (time < after) {
            const double part = time / after;
            return before > 0 && value > 0 ? before * std::pow(value / before, part) : before + (value - before) * part;
        }
        time -= after;
        before = value;
    }
    return before;
}

std::string RecipeBlock::Text() const {
    std::string text = head.text + "\n";
    for (const Line& line : lines) text += line.text + "\n";
    return text;
}

bool RecipeBlock::Has(std::string_view word) const {
    // Skips the kind and the name, so a sound that is called "loop" does not loop by that. Needs
    // two words in the head, which Read makes sure of.
    return std::find(head.words.begin() + 2, head.words.end(), word) != head.words.end();
}

std::vector<RecipeBlock> RecipeBlock::Read(std::string_view text) {
    std::vector<RecipeBlock> blocks;
    std::istringstream all{std::string(text)};
    int number = 0;
    for (std::string line; std::getline(all, line);) {
        ++number;
        line.resize(std::min(line.find("//"), line.size()));
        Line read{number, {}, {}};
        std::istringstream words(line);
        // The text is put together again from the words with single spaces, so other spacing or
        // comments leave it the same, and with it all that is keyed by it.
        for (std::string word; words >> word; read.text += (read.text.empty() ? "" : " ") + word)
            read.words.push_back(word);
        // Blank lines and mere comments are dropped after they were counted, so the numbers in
        // messages fit the text.
        if (read.words.empty()) continue;
        if (line[0] != ' ' && line[0] != '\t') {
            if (read.words.size() < 2)
                throw std::runtime_error("line " + std::to_string(number) + ": a name is missing");
            blocks.push_back({std::move(read), {}});
        } else if (blocks.empty()) throw std::runtime_error("line " + std::to_string(number) + ": belongs to nothing");
        else blocks.back().lines.push_back(std::move(read));
    }
    return blocks;
}

VoiceRecipe ReadVoice(const RecipeBlock& block) {
    VoiceRecipe voice = In(block.head, [&] {
        const auto& words = block.head.words;
        if (words.size() != 4) throw std::runtime_error("a voice goes: voice NAME length release");
        return VoiceRecipe{words[1], block.Text(), ReadRecipeNumber(words[2]), ReadRecipeNumber(words[3]), {}};
    });
    // Outside of In, because ReadLayer puts its own line number before a message; inside, the
    // number of the head would be added as well.
    voice.layers = ReadLayers(block);
    return voice;
}

SoundBook SoundBook::Read(std::string_view text) {
    SoundBook book;
    for (const RecipeBlock& block : RecipeBlock::Read(text)) {
        // A later voice of the same name replaces the earlier one, while sounds are all kept in
        // their order.
        if (block.head.words[0] == "voice") book.voices[block.head.words[1]] = ReadVoice(block);
        else if (block.head.words[0] == "sound") {
            book.sounds.push_back(ReadSound(block));
            book.sounds.back().layers = ReadLayers(block);
        } else throw std::runtime_error("line " + std::to_string(block.head.number) + ": voice or sound is wanted");
    }
    for (const SoundRecipe& sound : book.sounds) CheckVoices(sound.layers, book.voices, sound.name);
    return book;
}

// A voice that is played by two layers has its text in here twice; what matters is that a change
// in it changes the whole.
std::string TextOfVoices(const std::vector<RecipeLayer>& layers, const Voices& voices) {
    std::string text;
    for (const RecipeLayer& layer : layers)
        if (!layer.steps[0].voice.empty()) text += TextOfVoice(layer.steps[0].voice, voices);
    return text;
}

std::string TextOfVoice(const std::string& name, const Voices& voices) {
    const VoiceRecipe& voice = voices.at(name);
    return voice.text + TextOfVoices(voice.layers, voices);
}
