/*
 * Decodes a short file to 16-bit samples at once but keeps only the facts of a long one. The
 * samples go into an OpenAL buffer when a source first asks for it, and again after another device
 * was opened.
 */
#include "engine/sound/SoundClip.h"

#include <algorithm>
#include <cmath>

#include <AL/al.h>

#include "engine/sound/Sound.h"
#include "engine/sound/SoundFile.h"

namespace {
constexpr double longestInMemory = 12;  // seconds
}

SoundClip::SoundClip(const std::filesystem::path& file) : path(file) {
    SoundReader reader(file);
    name = reader.title().empty() ? file.stem().string() : reader.title();
    channels = reader.channels();
    rate = reader.rate();
    seconds = double(reader.length()) / rate;
    if (seconds > longestInMemory) return;
    std::vector<float> read(reader.length() * std::size_t(channels));
    read.resize(reader.Read(read.data(), reader.length()) * std::size_t(channels));
    for (const float value : read) samples.push_back(std::int16_t(std::lround(std::clamp(value, -1.0f, 1.0f) * 32767)));
    // No samples would mean a streamed clip, so a short file that gives nothing becomes one silent
    // frame.
    if (samples.empty()) samples.resize(std::size_t(channels));
}

SoundClip::~SoundClip() {
    // A buffer of an earlier device went with it, and its number may now belong to another clip.
    if (buffer && device == Sound::device()) alDeleteBuffers(1, &buffer);
}

unsigned SoundClip::Buffer() const {
    if (device == Sound::device()) return buffer;
    device = Sound::device();
    buffer = 0;
    alGenBuffers(1, &buffer);
    alBufferData(buffer, channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                 ALsizei(samples.size() * sizeof samples[0]), rate);
    return buffer;
}
