/*
 * Plays a clip on one OpenAL source and steers it once a frame. Play starts a stream if the clip
 * is long, tells the device everything and sets it going; after that Sound::Update calls Refresh,
 * which moves the fade, refills the stream and sends what has changed. Stop and Pause just leave a
 * mark, and Refresh acts on it when the fade has come down to 0. The public fields are read anew
 * each frame.
 */
#include "engine/sound/SoundSource.h"

#include <algorithm>
#include <array>
#include <random>
#include <utility>

#include <AL/al.h>
#include <AL/alext.h>

#include "engine/frame/Clock.h"
#include "engine/log/Log.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundFile.h"

namespace {
// Between the two OpenAL lowers the gain in a straight line: at 2550 metres it is half.
constexpr float fullWithin = 100, goneAt = 5000;  // metres
constexpr double dullBy = 1500;                   // metres of air that keep a tenth of the treble
constexpr float fadeStep = 0.25f;                 // a frame
constexpr double musicFade = 0.15;                // seconds: held notes tell each step of a shorter one
// Play reads up to 2 seconds at once. Later up to half a second is added each frame, until all 24
// buffers, 6 seconds, are queued.
constexpr std::size_t firstPortions = 8, portionsPerFrame = 2;

// In steps of ten metres, which nobody hears: each change costs time.
float TrebleAfter(double distance) { return float(std::pow(10, -std::round(distance / 10) * 10 / dullBy)); }

// Equal loops in step would sweep through each other's noise.
float AnyMomentOf(const SoundClip& clip) {
    static std::minstd_rand random(std::random_device{}());
    return std::uniform_real_distribution<float>(0, float(clip.length()))(random);
}
}

// A long clip on its way from its file: a queue of quarter seconds.
struct SoundSource::Stream {
    static constexpr int portionsPerSecond = 4;
    std::array<ALuint, 24> buffers{};
    std::vector<ALuint> free;
    std::unique_ptr<SoundReader> reader;
    std::shared_ptr<const SoundClip> next;
    bool ended = false;

    explicit Stream(const SoundClip& clip) : reader(std::make_unique<SoundReader>(clip.file())) {
        alGenBuffers(ALsizei(buffers.size()), buffers.data());
        free.assign(buffers.begin(), buffers.end());
    }
    // OpenAL won't delete a buffer that is still queued. So SetClip and Play empty the source
    // before they drop the stream, and the destructor of SoundSource deletes the source first.
    ~Stream() { alDeleteBuffers(ALsizei(buffers.size()), buffers.data()); }

    void Feed(ALuint source, bool& loop, std::size_t portions) {
        ALint done = 0;
        alGetSourcei(source, AL_BUFFERS_PROCESSED, &done);
        for (; done > 0; --done) {
            ALuint buffer = 0;
            alSourceUnqueueBuffers(source, 1, &buffer);
            if (buffer) free.push_back(buffer);
        }
        for (; portions > 0 && !free.empty() && !ended; --portions) {
            const std::vector<std::int16_t> samples = ReadPortion(loop);
            if (samples.empty()) break;
            alBufferData(free.back(), reader->channels() == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                         ALsizei(samples.size() * sizeof samples[0]), reader->rate());
            alSourceQueueBuffers(source, 1, &free.back());
            free.pop_back();
        }
    }

    // Reads a quarter second, across the end of the file if need be. At 48000 a second it wants
    // 12000 frames: if 5000 are left, a loop rewinds and takes 7000 more, while without one ended
    // is set and the short portion is returned. The sizes are taken from the first reader, which
    // is why a clip that follows must be alike.
    std::vector<std::int16_t> ReadPortion(bool& loop) {
        const std::size_t wanted = std::size_t(reader->rate() / portionsPerSecond),
                          sides = std::size_t(reader->channels());
        std::vector<float> read(wanted * sides);
        std::size_t count = 0;
        bool isEmpty = false;  // a file that gives nothing twice in a row has nothing to give
        while (count < wanted) {
            const std::size_t got = reader->Read(read.data() + count * sides, wanted - count);
            count += got;
            if (count == wanted) break;
            if (std::exchange(isEmpty, got == 0) && got == 0) ended = true;
            if (!ended && next) {
                reader = std::make_unique<SoundReader>(std::exchange(next, nullptr)->file());
                // This is the field of the SoundSource itself, so the clip that follows goes round
                // without another word from the caller.
                loop = true;
            } else if (!ended && loop) reader->Rewind();
            else ended = true;
            if (ended) break;
        }
        std::vector<std::int16_t> samples(count * sides);
        std::transform(read.begin(), read.begin() + std::ptrdiff_t(samples.size()), samples.begin(),
                       [](float value) { return std::int16_t(std::lround(std::clamp(value, -1.0f, 1.0f) * 32767)); });
        return samples;
    }
};

SoundSource::SoundSource(SoundPath path) : path(path) {
    // Clears an older error, so that the check below sees that of alGenSources alone.
    alGetError();
    alGenSources(1, &source);
    if (alGetError() != AL_NO_ERROR) source = 0;  // all are taken: this one stays silent
    alSourcef(source, AL_REFERENCE_DISTANCE, fullWithin);
    alSourcef(source, AL_MAX_DISTANCE, goneAt);
    if (path == SoundPath::Music) alSourcei(source, AL_SOURCE_RESAMPLER_SOFT, Sound::bestResampler());
    Sound::sources.push_back(this);
}

SoundSource::~SoundSource() {
    std::erase(Sound::sources, this);
    if (source) alDeleteSources(1, &source);
}

// The clip comes by value, so Refresh can pass playing itself: that empties the source and keeps
// the clip ready for another Play.
void SoundSource::SetClip(std::shared_ptr<const SoundClip> clip) {
    alSourceStop(source);
    alSourcei(source, AL_BUFFER, 0);
    stream.reset();
    ending = paused = false;
    playing = std::move(clip);
    if (!playing || playing->IsStreamed()) return;
    alSourcei(source, AL_BUFFER, ALint(playing->Buffer()));
}

// Without a stream the clip is dropped, so this belongs after Play. It must also come before the
// last portion is read, which can be 6 seconds before that is heard.
void SoundSource::SetNext(std::shared_ptr<const SoundClip> next) {
    if (stream) stream->next = std::move(next);
}

void SoundSource::Play() {
    if (!playing || !source) return;
    alSourceStop(source);
    ending = paused = false;
    told.reset();
    if (playing->IsStreamed()) {
        alSourcei(source, AL_BUFFER, 0);
        stream.reset();
        try {
            stream = std::make_unique<Stream>(*playing);
            stream->Feed(source, loop, firstPortions);
        } catch (const std::exception& problem) { return Log::Error(problem.what()); }
    }
    if (loop && !stream) alSourcef(source, AL_SEC_OFFSET, AnyMomentOf(*playing));
    // From -1 the next Refresh comes to 0, and the one after it makes the first audible step.
    fade = loop ? -1 : 1;  // a loop begins in the middle of something: its first frame is silent
    Tell();
    alSourcePlay(source);
}

void SoundSource::Stop() { ending |= IsPlaying(); }

void SoundSource::Pause() { paused |= IsPlaying(); }

void SoundSource::Resume() {
    if (!std::exchange(paused, false)) return;
    ALint state = AL_PLAYING;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    // Resumed while still fading out, the source is playing, and alSourcePlay would begin it again
    // from the start. Then it is enough that the fade rises again.
    if (state == AL_PAUSED) alSourcePlay(source);
}

bool SoundSource::IsPlaying() const { return !ending && !IsSilent(); }

bool SoundSource::IsSilent() const {
    ALint state = AL_STOPPED;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    // A stream that hasn't reached its end counts as sounding even when it has run dry, since
    // Refresh starts it again.
    return state != AL_PLAYING && state != AL_PAUSED && !(stream && !stream->ended);
}

void SoundSource::Refresh() {
    if (!playing) return;
    // Looked at before the step: effects go from 1 to 0 in four frames, and the cut comes in the
    // fifth, when the device has already been told 0.
    const bool isFaded = fade == 0;
    if (ending && isFaded) return SetClip(playing);
    if (paused && isFaded) return alSourcePause(source);
    // At 60 frames a second 0.0167 / 0.15 gives steps of 0.11, so about nine frames. The limits
    // keep a whole fade between about 3 and 10 frames.
    const float musicStep = float(std::clamp(Clock::unscaledFrameStep / musicFade, 0.1, 0.35));
    const float step = path == SoundPath::Music ? musicStep : fadeStep;
    fade = std::clamp(fade + (ending || paused ? -step : step), 0.0f, 1.0f);
    if (stream) {
        stream->Feed(source, loop, portionsPerFrame);
        ALint state = AL_PLAYING, queued = 0;
        alGetSourcei(source, AL_SOURCE_STATE, &state);
        alGetSourcei(source, AL_BUFFERS_QUEUED, &queued);
        if (state == AL_STOPPED && queued > 0) alSourcePlay(source);  // a long frame let it run dry
    }
    Tell();
}

void SoundSource::Tell() {
    const bool isNew = !told, isPlaced = place && !playing->IsStereo();
    Mixer::Tone tone = Mixer::ToneOf(path);
    if (isPlaced) tone.treble *= TrebleAfter(Double3::Distance(*place, Sound::ears));
    // A stream never loops on the device, which would repeat just what is queued; ReadPortion does
    // it instead. Pitch is kept above 0, as OpenAL demands.
    const Told now{tone,
                   std::clamp(volume, 0.0f, 1.0f) * tone.gain * std::max(0.0f, fade),
                   std::max(0.01f, pitch),
                   loop && !stream,
                   isPlaced,
                   isPlaced ? *place : Double3::zero};
    const Told before = std::exchange(told, now).value_or(Told());
    if (isNew || now.tone.treble != before.tone.treble) Sound::Filter(source, tone.treble);
    if (isNew || now.gain != before.gain) alSourcef(source, AL_GAIN, now.gain);
    if (isNew || now.pitch != before.pitch) alSourcef(source, AL_PITCH, now.pitch);
    if (isNew || now.loop != before.loop) alSourcei(source, AL_LOOPING, now.loop);
    if (isNew || isPlaced != before.isPlaced) {
        alSourcei(source, AL_SOURCE_RELATIVE, !isPlaced);
        alSourcei(source, AL_DIRECT_CHANNELS_SOFT, playing->IsStereo());
    }
    if (isNew || now.at != before.at)
        alSource3f(source, AL_POSITION, float(now.at.x), float(now.at.y), float(-now.at.z));  // right-handed there
}
