/*
 * Renders a recipe by adding up its layers: MakeSource makes the samples of each, Apply sends them
 * through its steps one by one, and RenderLayers sums them. "play" and "scatter" lead back into
 * RenderLayers with the layers of a voice, so voices can hold voices. A Setting goes down along
 * the way with the pitch, the length and the loop. Chance is asked for by seed and index, and the
 * seeds come from the sound's name and the place in the recipe. Render then cuts the lows, trims
 * or fades, and sets the peak.
 */
#include "game/tools/audio/baking/SoundRenderer.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <optional>
#include <utility>

#include "game/tools/audio/baking/Chance.h"
#include "game/tools/audio/baking/Filters.h"
#include "game/tools/audio/baking/Room.h"

namespace {
constexpr std::size_t block = 16;  // curves are worked out so often
constexpr double tau = 2 * std::numbers::pi;

// At least one: 0.3 becomes 1 and 2.6 becomes 3.
double WholeTimes(double count) { return std::max(1.0, std::round(count)); }
}

// Samples

Samples Samples::Silence(std::size_t count, bool stereo) {
    return {std::vector<float>(count), std::vector<float>(stereo ? count : 0)};
}

// Only the part that overlaps is added. With 100 samples here, 50 others at 80 give a room of 20,
// so 20 are added; at -10 the first 10 are skipped. The sum is signed because a place may lie
// before the start or past the end.
void Samples::Add(const Samples& other, std::ptrdiff_t at, double leftGain, double rightGain) {
    const std::size_t first = std::size_t(std::max<std::ptrdiff_t>(0, -at));
    const std::ptrdiff_t room = std::ptrdiff_t(size()) - at;
    const std::size_t end = room > 0 ? std::min(other.size(), std::size_t(room)) : 0;
    const auto add = [&](const std::vector<float>& from, std::vector<float>& to, float gain) {
        for (std::size_t i = first; i < end; ++i) to[std::size_t(std::ptrdiff_t(i) + at)] += from[i] * gain;
    };
    add(other.left, left, float(leftGain));
    // A mono sound goes to both sides; of a stereo sound added to mono, only the left is heard.
    if (isStereo()) add(other.isStereo() ? other.right : other.left, right, float(rightGain));
}

// Runs backwards from the end, so the very last sample becomes 0. A count of 0 changes nothing.
void Samples::FadeOut(std::size_t count) {
    for (std::vector<float>* side : {&left, &right})
        for (std::size_t i = 0; i < count && i < side->size(); ++i)
            (*side)[side->size() - 1 - i] *= float(i) / float(count);
}

void Samples::ScaleToPeak(double decibels) {
    float highest = 0;
    for (const std::vector<float>* side : {&left, &right})
        for (const float value : *side) highest = std::max(highest, std::abs(value));
    // Silence has no peak to scale and would divide by 0.
    if (highest == 0) return;
    // One gain for both sides keeps their balance. With -6 dB the highest sample becomes about
    // 0.5.
    const float gain = float(std::pow(10, decibels / 20)) / highest;
    for (std::vector<float>* side : {&left, &right})
        for (float& value : *side) value *= gain;
}

void Samples::CutLows(double rate, double frequency) {
    for (std::vector<float>* side : {&left, &right}) {
        StateFilter filter;
        filter.Tune(frequency, 0.707, rate);
        for (float& value : *side) value = float(filter.Step(value).high);
    }
}

void Samples::Keep(std::size_t first, std::size_t count) {
    for (std::vector<float>* side : {&left, &right}) {
        // An empty right side must stay empty, or resize would turn mono into stereo. A side that
        // is too short is filled up with silence.
        if (side->empty()) continue;
        side->erase(side->begin(), side->begin() + std::ptrdiff_t(first));
        side->resize(count);
    }
}

// A number of a recipe over time, at every 16th sample.
struct SoundRenderer::Curve {
    std::vector<float> points;

    Curve(const RecipeNumber& number, const Setting& setting, std::uint32_t seed, std::size_t count, double rate) {
        // At reads the point after the current one too: for 40 samples there are 4 points, and
        // sample 39 lies between points 2 and 3.
        points.resize(count / block + 2);
        if (number.IsSteady()) {
            std::fill(points.begin(), points.end(), float(number.Start(setting.pitch)));
            return;
        }
        const double loop = double(setting.loop) / rate;
        // In a loop, whole numbers of points and waves
        const double live = loop > 0 && number.depth != 0 ? WholeTimes(number.rate * loop) / loop : number.rate;
        // In a loop of 10 s a rate of 0.33 would make 3.3 waves; it is rounded to 3, so live is
        // 0.3 and cycle 3. The movement then ends where it began.
        const std::uint32_t cycle = loop > 0 ? std::uint32_t(std::lround(live * loop)) : 0;
        for (std::size_t i = 0; i < points.size(); ++i) {
            const double time = double(i * block) / rate;
            double value = number.At(time, setting.pitch);
            // The depth is a share of the value: 200 with a depth of 0.1 sways between 180 and
            // 220.
            if (number.sways) value *= 1 + number.depth * std::sin(tau * live * time);
            else if (number.depth != 0) value *= 1 + number.depth * Wander(seed + 77, live * time, cycle);
            points[i] = float(value);
        }
    }

    // Draws a value for each whole number and eases from one to the next, with no slope at either,
    // so there are no corners. With a cycle of 3, the value after number 2 is that of number 0
    // again.
    static double Wander(std::uint32_t seed, double at, std::uint32_t cycle) {
        // A product that should be whole may come out a hair below it; the small addition keeps it
        // from falling to the number before. The max below then holds u at 0.
        const std::uint32_t i = std::uint32_t(at + 1e-9);
        const double u = std::max(0.0, at - i), ease = u * u * (3 - 2 * u);
        const double from = Chance::Swing(seed, cycle ? i % cycle : i);
        const double to = Chance::Swing(seed, cycle ? (i + 1) % cycle : i + 1);
        return from + (to - from) * ease;
    }

    float At(std::size_t sample) const {
        const std::size_t i = sample / block;
        return points[i] + (points[i + 1] - points[i]) * (float(sample % block) / float(block));
    }
    // The same value for a whole block, for filters that are tuned only at its start.
    float Held(std::size_t sample) const { return points[sample / block]; }
    float Highest() const { return *std::max_element(points.begin(), points.end()); }
};

// Whole sounds

Samples SoundRenderer::Render(const SoundRecipe& sound) const {
    const std::size_t count = std::size_t(std::lround(sound.seconds * rate));
    // Only a sound that loops passes its length on as the loop; 0 lets chance run on without
    // repeating.
    const Setting setting{Chance::SeedOf(sound.name), 1, sound.seconds, sound.stereo, sound.loop ? count : 0};
    // A loop is rendered twice in a row: in the second time all echoes flow across the seam.
    Samples made = RenderLayers(sound.layers, setting, sound.loop ? 2 * count : count);
    // Comes before the first time round is dropped, so that the filter, too, has settled when the
    // kept part begins.
    made.CutLows(rate, 20);
    // Of a loop the second time is kept, and it gets no fade, which would be heard at the seam.
    // Other sounds fade for 0.03 s but for no more than a tenth: at 48000 a sound of 0.1 s fades
    // over 480 samples, not 1440.
    if (sound.loop) made.Keep(count, count);
    else made.FadeOut(std::min(std::size_t(0.03 * rate), count / 10));
    // Last, since the filter and the fade both change the peak.
    made.ScaleToPeak(sound.peak);
    return made;
}

Samples SoundRenderer::RenderVoice(const VoiceRecipe& voice, double pitch, double length, std::uint32_t seed,
                                   bool stereo) const {
    const std::size_t count = std::size_t(std::lround((length + voice.release) * rate));
    Samples made = RenderLayers(voice.layers, {seed, pitch, length + voice.release, stereo, 0}, count);
    for (std::vector<float>* side : {&made.left, &made.right})
        for (std::size_t i = std::size_t(std::ceil(length * rate)); i < side->size(); ++i) {
            // Falls from 1 to 0 over the release and is squared: halfway through, a quarter is
            // left. With a release of 0 no samples lie past the length, so there is no division by
            // 0.
            const double left = 1 - (double(i) / rate - length) / voice.release;
            (*side)[i] *= float(left > 0 ? left * left : 0);
        }
    return made;
}

Samples SoundRenderer::RenderLayers(const std::vector<RecipeLayer>& layers, const Setting& setting,
                                    std::size_t count) const {
    Samples sum = Samples::Silence(count, setting.stereo);
    std::uint32_t number = 0;
    for (const RecipeLayer& layer : layers) {
        // Each layer and each step gets a seed by its place: the step with i = 2 in the second
        // layer has name + 2032. Putting a layer in between therefore changes the chance in those
        // below it.
        const std::uint32_t seed = setting.name + 1000 * ++number;
        const std::size_t start = std::min(count, std::size_t(std::lround(layer.start * rate)));
        const bool takesAll = layer.steps[0].name == "mix";
        // "mix" takes the sum so far as its source and leaves silence; after its steps the result
        // becomes the sum, so nothing is counted twice. Its start time plays no part.
        Samples made = takesAll ? std::exchange(sum, Samples::Silence(count, setting.stereo))
                                : MakeSource(layer.steps[0], setting, seed, count - start);
        for (std::uint32_t i = 1; i < layer.steps.size(); ++i) Apply(layer.steps[i], setting, seed + 16 * i, made);
        if (takesAll) sum = std::move(made);
        else sum.Add(made, std::ptrdiff_t(start), 1, 1);
    }
    return sum;
}

// Sources

Samples SoundRenderer::MakeSource(const RecipeStep& step, const Setting& setting, std::uint32_t seed,
                                  std::size_t count) const {
    if (step.name == "play") return Play(step, setting, seed, count);
    if (step.name == "scatter") return Scatter(step, setting, seed, count);
    Samples made = Samples::Silence(count, setting.stereo);
    const bool isNoise = step.name != "tone" && step.name != "hit";
    if (step.name == "tone") MakeTone(step, setting, seed, made.left);
    else if (isNoise) MakeNoise(step, setting, seed, seed, made.left);
    else {
        // Half a sine wave, scaled so that its samples add up to about 1 whatever its length: a
        // shorter hit is higher. At 48000, 0.001 s gives 48 samples with a top near 0.033. A
        // length of 0 still gives one sample.
        const double length = std::max(1.0, std::round(step.Number(0, 0, setting.pitch) * rate));
        for (std::size_t i = 0; i < std::size_t(length) && i < count; ++i)
            made.left[i] =
                float(std::sin(std::numbers::pi * (double(i) + 0.5) / length) * std::numbers::pi / 2 / length);
    }
    // The right side draws its own noise but shares the seed for curves, so both sides of "dust"
    // are equally dense at each moment. Tones and hits are the same on both sides.
    if (setting.stereo && isNoise) MakeNoise(step, setting, seed, seed + 8, made.right);
    else if (setting.stereo) made.right = made.left;
    return made;
}

void SoundRenderer::MakeTone(const RecipeStep& step, const Setting& setting, std::uint32_t seed,
                             std::vector<float>& out) const {
    const Curve frequency(step.numbers[0], setting, seed, out.size(), rate);
    const double slope = step.Number(2, 1);
    // The highest point of the curve decides for the whole tone, so that no partial comes and goes
    // with the pitch or folds back at half the rate. Of 8 partials at 5000 Hz and a rate of 48000,
    // 4 stay, as the fifth would pass 21600.
    int partials = int(step.Number(1, 1));
    while (partials > 0 && partials * frequency.Highest() >= 0.45 * rate) --partials;
    std::vector<float> strengths;
    for (int k = 1; k <= partials; ++k) strengths.push_back(float(std::pow(k, -slope)));

    double scale = 1;  // in a loop, a whole number of waves
    // Adds up the waves of one time round and stretches them slightly: 100.4 waves become 100, and
    // the phase at the seam is that of the start.
    if (setting.loop) {
        double waves = 0;
        for (std::size_t i = 0; i < setting.loop; ++i) waves += frequency.At(i) / rate;
        scale = WholeTimes(waves) / waves;
    }
    // Partials follow from the two before them; many samples side by side.
    constexpr std::size_t width = 32;
    double phase = 0;
    for (std::size_t start = 0; start < out.size(); start += width) {
        float twice[width], before[width] = {}, now[width], sum[width] = {};
        for (std::size_t i = 0; i < width; ++i) {
            const float angle = float(tau * phase);
            twice[i] = 2 * std::cos(angle);
            now[i] = std::sin(angle);
            // The last group may reach past the end, where the curve has no points, so the phase
            // stands still there.
            if (start + i < out.size()) phase += frequency.At(start + i) / rate * scale;
            phase -= std::floor(phase);
        }
        // Uses sin((k+1)x) = 2 cos(x) sin(kx) - sin((k-1)x). It starts with sin(0) = 0 in before
        // and sin(x) in now, so only the first partial needs sine and cosine.
        for (const float strength : strengths)
            for (std::size_t i = 0; i < width; ++i) {
                sum[i] += now[i] * strength;
                const float next = twice[i] * now[i] - before[i];
                before[i] = now[i];
                now[i] = next;
            }
        std::copy_n(sum, std::min(width, out.size() - start), out.begin() + std::ptrdiff_t(start));
    }
}

void SoundRenderer::MakeNoise(const RecipeStep& step, const Setting& setting, std::uint32_t seed, std::uint32_t side,
                              std::vector<float>& out) const {
    // In a loop the draws start over, so both times round get the same noise.
    const auto number = [&](std::size_t i) { return std::uint32_t(setting.loop ? i % setting.loop : i); };
    if (step.name == "dust") {
        const Curve often(step.numbers[0], setting, seed, out.size(), rate);
        // The rate of grains is spread over the samples: 48 a second at 48000 give a limit of
        // 0.001 for each.
        for (std::size_t i = 0; i < out.size(); ++i)
            if (Chance::Share(side, number(i)) < often.At(i) / rate) out[i] = float(Chance::Swing(side + 1, number(i)));
        return;
    }
    const bool pink = step.name == "pink";
    double a = 0, b = 0, c = 0;
    for (std::size_t i = 0; i < out.size(); ++i) {
        const double white = Chance::Swing(side, number(i));
        if (pink) {
            // Three averages with long, middle and short memory add up to noise that gets weaker
            // with frequency. In a loop the draws repeat but the averages run on, so the second
            // time round begins with them filled.
            a = 0.99765 * a + 0.099046 * white;
            b = 0.963 * b + 0.2965164 * white;
            c = 0.57 * c + 1.0526913 * white;
        }
        out[i] = float(pink ? 0.22 * (a + b + c + 0.1848 * white) : white);
    }
}

Samples SoundRenderer::Play(const RecipeStep& step, const Setting& setting, std::uint32_t seed,
                            std::size_t count) const {
    const VoiceRecipe& voice = voices.at(step.voice);
    // An "f" here is the pitch of the voice around it, so "2f" plays the inner voice at twice that
    // pitch.
    const double pitch = step.Number(0, 1, setting.pitch);
    if (setting.loop)  // it just goes on
        return RenderLayers(voice.layers, {seed, pitch, setting.seconds, setting.stereo, setting.loop}, count);
    Samples made = RenderVoice(voice, pitch, step.Number(1, voice.length), seed, setting.stereo);
    // The layer wants exactly count samples: a longer note is cut, a shorter one gets silence
    // behind it.
    made.Keep(0, count);
    return made;
}

Samples SoundRenderer::Scatter(const RecipeStep& step, const Setting& setting, std::uint32_t seed,
                               std::size_t count) const {
    Samples made = Samples::Silence(count, setting.stereo);
    const VoiceRecipe& voice = voices.at(step.voice);
    const double low = step.Number(1, 1, setting.pitch), high = step.Number(2, 1, setting.pitch);
    const long often = std::lround(step.Number(0, 1) * setting.seconds);
    for (std::uint32_t j = 0; j < often; ++j) {
        // The fourth number bends the spread in time: with 2, a share of 0.5 lands at a quarter of
        // the length, so more of them fall early.
        const double time = setting.seconds * std::pow(Chance::Share(seed, j), step.Number(3, 1));
        // Even in ratios, not in hertz: between 1 and 4, a share of 0.5 gives 2.
        const double pitch = low * std::pow(high / low, Chance::Share(seed + 1, j));
        const double strength = Chance::Share(seed + 2, j), pan = setting.stereo ? Chance::Swing(seed + 3, j) : 0;
        // The square makes quiet ones more frequent: a strength of 0.5 gives a gain of 0.36.
        const double gain = 0.15 + 0.85 * strength * strength;
        const Samples one = RenderVoice(voice, pitch, voice.length, seed + 31 * j + 5, setting.stereo);
        const std::ptrdiff_t at = std::lround(time * rate);
        // In a loop each one is laid into both times round, so what rings past the end of the
        // first is heard at the start of the second, the one that is kept.
        for (std::ptrdiff_t pass = 0; pass < (setting.loop ? 2 : 1); ++pass)
            made.Add(one, at + pass * std::ptrdiff_t(setting.loop), gain * std::min(1.0, 1 - pan),
                     gain * std::min(1.0, 1 + pan));
    }
    return made;
}

// Steps

void SoundRenderer::Apply(const RecipeStep& step, const Setting& setting, std::uint32_t seed, Samples& samples) const {
    // The room takes both sides in one call, so it stands before the loop that treats them one
    // after the other.
    if (step.name == "room") {
        Room room(rate, step.Number(0, 1), step.Number(1, 0), step.Number(2, 0.3));
        return room.Add(samples.left, samples.isStereo() ? &samples.right : nullptr);
    }
    if (step.name == "pan") {
        // Only the far side gets quieter, the near one is never raised: 0.5 halves the left and
        // leaves the right.
        const float pan = float(step.Number(0, 0));
        for (float& value : samples.left) value *= std::min(1.0f, 1 - pan);
        for (float& value : samples.right) value *= std::min(1.0f, 1 + pan);
        return;
    }
    std::optional<Curve> curve;
    if (step.name != "modes") curve.emplace(step.numbers[0], setting, seed, samples.size(), rate);
    // Both sides share one curve, but each filter below starts afresh for its side.
    for (std::vector<float>* side : {&samples.left, &samples.right}) {
        if (side->empty()) continue;
        if (step.name == "gain") {
            for (std::size_t i = 0; i < side->size(); ++i) (*side)[i] *= curve->At(i);
        } else if (step.name == "modes") {
            std::vector<double> numbers;
            for (const RecipeNumber& number : step.numbers) numbers.push_back(number.Start(setting.pitch));
            Ring(*side, numbers, rate);
        } else if (step.name == "steep") Steepen(*side, step.Number(0, 1), rate);
        else if (step.name == "drive") {
            // Divided by its own value at 1, so full level stays at 1 while quieter samples rise:
            // with a drive of 2, 0.5 becomes 0.79.
            const float drive = float(step.Number(0, 1)), whole = std::tanh(drive);
            for (float& value : *side) value = std::tanh(drive * value) / whole;
        } else {
            StateFilter filter;
            const double q = step.Number(1, step.name == "band" ? 1 : 0.707);
            for (std::size_t i = 0; i < side->size(); ++i) {
                // Tuning is done once a block, while the filter's state runs on through all
                // samples.
                if (i % block == 0) filter.Tune(curve->Held(i), q, rate);
                // The first letter is enough: the names with other meanings were dealt with above,
                // and ReadStep lets through only the names in its table.
                const StateFilter::Out out = filter.Step((*side)[i]);
                (*side)[i] = float(step.name[0] == 'l' ? out.low : step.name[0] == 'h' ? out.high : out.band);
            }
        }
    }
}
