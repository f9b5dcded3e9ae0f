/*
 * Opens an OpenAL device, either a sound card or a loopback device that mixes only when asked.
 * Each frame Update lets the listed sources refresh themselves; in memory it then renders as many
 * frames as the passed time needs and hands them to a recording. Without a card a thread pulls the
 * mix instead, so the sources move on in real time. Opening and closing change the device number,
 * by which clips know that their buffers belong to a device that is gone.
 */
#include "engine/sound/Sound.h"

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <stdexcept>
#include <thread>
#include <utility>

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <AL/efx.h>

#include "engine/log/Log.h"
#include "engine/sound/SoundFile.h"
#include "engine/sound/SoundSource.h"

namespace {
constexpr int mostSources = 512;

std::unique_ptr<SoundWriter> record;

// Without a sound card: mixes for nobody, beside the game as a card would. So sounds still begin and end.
class Silence {
public:
    static constexpr int rate = 8000;  // frames a second: costs little
    explicit Silence(ALCdevice* device) : thread([this, device](const std::stop_token& stop) { Run(device, stop); }) {}

private:
    void Run(ALCdevice* device, const std::stop_token& stop) {
        using Watch = std::chrono::steady_clock;
        constexpr auto portion = std::chrono::milliseconds(50);
        std::vector<float> samples(2 * rate);
        std::unique_lock guard(lock);
        for (auto before = Watch::now(); !stop.stop_requested();) {
            // The condition never holds, so this sleeps the whole 50 ms unless a stop is asked
            // for, which wakes it at once.
            ending.wait_for(guard, stop, portion, [] { return false; });
            const auto now = Watch::now();
            const std::chrono::duration<double> passed = now - std::exchange(before, now);
            // About 400 frames for 50 ms. After a long stall one second is the limit, as samples
            // has no room for more.
            alcRenderSamplesSOFT(device, samples.data(), ALCsizei(std::min(passed.count(), 1.0) * rate));
        }
    }
    std::mutex lock;
    std::condition_variable_any ending;
    // Declared last: it starts when the lock and the condition exist, and is stopped and joined
    // before they go.
    std::jthread thread;
};
std::unique_ptr<Silence> silence;

// Filters came later than the rest: they are asked for by name.
struct Filters {
    LPALGENFILTERS make = nullptr;
    LPALFILTERI setKind = nullptr;
    LPALFILTERF setNumber = nullptr;
    ALuint lowPass = 0;

    // Needs a current context and runs again for each new one. Where a function is missing lowPass
    // stays 0, and Sound::Filter then does nothing.
    void Start() {
        make = reinterpret_cast<LPALGENFILTERS>(alGetProcAddress("alGenFilters"));
        setKind = reinterpret_cast<LPALFILTERI>(alGetProcAddress("alFilteri"));
        setNumber = reinterpret_cast<LPALFILTERF>(alGetProcAddress("alFilterf"));
        lowPass = 0;
        if (!make || !setKind || !setNumber) return;
        make(1, &lowPass);
        setKind(lowPass, AL_FILTER_TYPE, AL_FILTER_LOWPASS);
    }
} filters;
}

void Sound::Start() {
    if (IsRunning() || Open(alcOpenDevice(nullptr), false)) return;
    Log::Warning("There is no sound card here: the game is silent.");
    if (Open(alcLoopbackOpenDeviceSOFT(nullptr), true, Silence::rate))
        silence = std::make_unique<Silence>(alcGetContextsDevice(static_cast<ALCcontext*>(context)));
}

void Sound::StartInMemory() {
    if (!IsRunning() && !Open(alcLoopbackOpenDeviceSOFT(nullptr), true)) Log::Warning("No sound can be made here.");
}

// Takes over the device: on failure it is closed here, not by the caller. A null device gives
// false, which lets Start go on to the loopback device.
bool Sound::Open(void* opened, bool inMemory, int framesPerSecond) {
    auto* device = static_cast<ALCdevice*>(opened);
    if (!device) return false;
    std::vector<ALCint> wishes{ALC_MONO_SOURCES, mostSources, ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE};
    if (inMemory)
        wishes.insert(wishes.end(), {ALC_FREQUENCY, framesPerSecond, ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT,
                                     ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT, ALC_HRTF_SOFT, ALC_FALSE});
    wishes.push_back(0);
    ALCcontext* made = alcCreateContext(device, wishes.data());
    if (!made || !alcMakeContextCurrent(made)) {
        if (made) alcDestroyContext(made);
        alcCloseDevice(device);
        return false;
    }
    context = made;
    isInMemory = inMemory;
    unheard = 0;
    ++number;
    filters.Start();
    alDistanceModel(AL_LINEAR_DISTANCE_CLAMPED);
    alDopplerFactor(0);
    return true;
}

void Sound::Stop() {
    record.reset();
    // Its thread renders from the device, so it must have ended before that is closed.
    silence.reset();
    if (!IsRunning()) return;
    auto* ending = static_cast<ALCcontext*>(std::exchange(context, nullptr));
    ALCdevice* device = alcGetContextsDevice(ending);
    ++number;
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(ending);
    alcCloseDevice(device);
}

// OpenAL is right-handed, so z changes its sign on the way. The place is also kept in doubles,
// from which sources reckon their distance.
void Sound::SetListener(const Double3& place, const Rotation& turn) {
    ears = place;
    const Double3 ahead = turn * Double3::forward, up = turn * Double3::up;
    const float axes[] = {float(ahead.x), float(ahead.y), float(-ahead.z), float(up.x), float(up.y), float(-up.z)};
    alListener3f(AL_POSITION, float(place.x), float(place.y), float(-place.z));
    alListenerfv(AL_ORIENTATION, axes);
}

void Sound::Update(double seconds) {
    if (!IsRunning()) return;
    alcSuspendContext(static_cast<ALCcontext*>(context));  // all of a frame's changes at once
    for (SoundSource* source : sources) source->Refresh();
    alcProcessContext(static_cast<ALCcontext*>(context));
    if (!isInMemory || silence) return;
    // The fraction of a frame is carried over: 0.0167 seconds are 801.6 frames, so 801 are
    // rendered now and 802 the next time. Without this a recording would fall behind the game.
    unheard += seconds * rate;
    const std::size_t count = std::size_t(unheard);
    unheard -= double(count);
    const std::vector<float> heard = Render(count);
    if (record) record->Write(heard.data(), count);
}

std::vector<float> Sound::Render(std::size_t count) {
    std::vector<float> samples(2 * count);
    if (IsRunning() && isInMemory && count)
        alcRenderSamplesSOFT(alcGetContextsDevice(static_cast<ALCcontext*>(context)), samples.data(), ALCsizei(count));
    return samples;
}

void Sound::Record(const std::filesystem::path& file) {
    if (!IsRunning() || !isInMemory || silence) throw std::runtime_error("sound is recorded only with --headless");
    record = std::make_unique<SoundWriter>(file, SoundFormat{.channels = 2, .rate = rate});
}

int Sound::bestResampler() { return IsRunning() ? alGetInteger(AL_NUM_RESAMPLERS_SOFT) - 1 : 0; }

void Sound::Filter(unsigned source, float treble) {
    if (!filters.lowPass) return;
    // One filter serves all sources, because OpenAL copies its values when it is attached. So the
    // number is set first, and the filter is attached again after each change.
    filters.setNumber(filters.lowPass, AL_LOWPASS_GAINHF, treble);
    alSourcei(source, AL_DIRECT_FILTER, ALint(filters.lowPass));
}
