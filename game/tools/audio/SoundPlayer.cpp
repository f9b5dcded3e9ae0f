/*
 * Starts, levels, moves and ends the game's sounds. The static calls act on `main`: they look a
 * clip up in SoundLibrary and play it on a source, from a pool for one-shots, owners' loops and
 * sounds of places, or on a fixed one for interface, airflow and reentry. OnLateFrame then ends
 * what is over, sets loop volumes and the map fade, and moves sources and listener before
 * Sound::Update. The pause flag is shared state: loops that begin under it start paused, while
 * one-shots and filter changes are dropped.
 */
#include "game/tools/audio/SoundPlayer.h"

#include <utility>

#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"
#include "engine/graphics/Camera.h"
#include "engine/sound/Sound.h"

COMPONENT(SoundPlayer)

namespace {
constexpr double shortestPause = 0.05;  // real seconds between two interface clips that would be a rattle
constexpr double crowdTime = 0.2;       // in which equal one-shots pile up: each is softer than the one before
constexpr float fullLoops = 3;          // as many equal ones leave room for the music
constexpr float mapVolume = 0.4f;
constexpr double mapFadeTime = 0.3;

// While the game closes, all sounds stay as they are.
bool MayAct() { return SoundPlayer::main && !Frame::quitting; }
bool MaySound() { return MayAct() && Sound::IsRunning(); }

// Turns a level into decibels: 0.5 becomes 20 * log10(0.5), about -6. Zero has no finite
// logarithm, so it takes Mixer::silence instead.
void SetMixerVolume(const char* name, float level) {
    if (Frame::quitting) return;
    level = std::clamp(level, 0.0f, 1.0f);
    Mixer::SetLevel(name, level > 0 ? 20 * std::log10(level) : Mixer::silence);
}

// Null when there is no camera at all; OnLateFrame then leaves the listener where it was.
const Camera* Ears() {
    if (SoundPlayer::ears) return SoundPlayer::ears.get();
    const auto& cameras = Camera::All();
    return cameras.empty() ? nullptr : cameras.back();
}
}

void SoundPlayer::OnCreated() {
    if (Sound::IsRunning() && !Sound::IsInMemory()) SoundLibrary::LoadInBackground();
}

// Once

AudioSourceHandle* SoundPlayer::PlayOnce(const AudioClip& clip, SceneObject* target) {
    if (!MaySound() || main->isPaused) return nullptr;
    const AudioClipConfig config = SoundLibrary::Find(clip);
    // The clip is checked first, so one that is not found leaves no entry among the starts.
    if (!config.clip || main->StartsTooOften(clip.name)) return nullptr;
    // A new number as key gives each one-shot a source of its own, so equal clips can overlap.
    AudioSourceHandle& handle = main->oneShotPool.Take(++main->oneShots);
    // StartsTooOften has just counted this start, so crowd is at least 1. The first plays at full
    // volume, a second within crowdTime at 1/4, a third at 1/9.
    const float crowd = float(main->lastStarts[clip.name].size());
    handle.PlayOnSource(config, target, 1 / (crowd * crowd));
    return &handle;
}

void SoundPlayer::PlaySFXClip(const AudioClip& clip, const Transform& at) { PlayOnce(clip, &at.object); }

void SoundPlayer::PlaySFXClip(const AudioClip& clip, const Double3& place, float volume) {
    AudioSourceHandle* handle = PlayOnce(clip, nullptr);
    if (!handle) return;
    handle->source.place = place;
    // Multiplied, not set, so that the softening for crowds from PlayOnce stays in.
    handle->source.volume *= volume;
}

// A hundred parts that burst at once would drown everything else.
bool SoundPlayer::StartsTooOften(const std::string& name) {
    std::vector<double>& starts = lastStarts[name];
    std::erase_if(starts, [](double time) { return Clock::unscaledTime - time >= crowdTime; });
    // A refused start is not written down, so a steady burst still sounds once every shortestPause
    // instead of falling silent.
    if (!starts.empty() && Clock::unscaledTime - starts.back() < shortestPause) return true;
    starts.push_back(Clock::unscaledTime);
    return false;
}

void SoundPlayer::PlayUIClip(const AudioClip& clip, bool throttled) {
    if (!MaySound()) return;
    // A negative time means that no interface clip has played yet.
    if (throttled && main->lastUIClipTime >= 0 && Clock::unscaledTime - main->lastUIClipTime < shortestPause) return;
    // A reference, so the change of source is kept for the next call. Two clips can overlap; a
    // third takes the source of the first, even if that one still rings.
    std::size_t& last = main->lastUISource;
    if (main->uiSources[last].source.IsPlaying()) last = 1 - last;  // so it rings out
    main->uiSources[last].PlayOnSource(SoundLibrary::Find(clip), nullptr, 1);
    main->lastUIClipTime = Clock::unscaledTime;
}

// Loops. Those that begin in a pause wait for its end.

void SoundPlayer::PlayContinuousSFX(const AudioClip& clip, SceneObject& owner, float volume) {
    if (!MaySound()) return;
    // The owner alone is the key: while its loop runs, a call with another clip changes only the
    // volume. SoftenCrowds brings askedVolume to the source at the end of the frame.
    if (AudioSourceHandle* handle = main->continuousPool.GetSource(owner.id())) {
        handle->askedVolume = volume;
        return;
    }
    const AudioClipConfig config = SoundLibrary::Find(clip);
    if (!config.clip) return;
    AudioSourceHandle& handle = main->continuousPool.Take(owner.id());
    handle.PlayOnSource(config, &owner, volume);
    if (main->isPaused) handle.SetPaused(true);
}

// Asks MayAct and not MaySound, so a loop can be released even when sound is not running.
void SoundPlayer::StopContinuousSFX(const SceneObject& owner) {
    if (MayAct()) main->continuousPool.Release(owner.id());
}

void SoundPlayer::SetEnvironmentalClipPlaying(const AudioClip& clip, bool playing, float volume) {
    if (!MaySound()) return;
    AudioSourcePool& pool = main->environmentPool;
    const std::uint64_t key = KeyOf(clip.name);
    if (!playing) return pool.Release(key);
    if (!pool.Contains(key)) {
        const AudioClipConfig config = SoundLibrary::Find(clip);
        if (!config.clip) return;
        AudioSourceHandle& handle = pool.Take(key);
        handle.PlayOnSource(config, nullptr, volume);
        if (main->isPaused) handle.SetPaused(true);
    }
    AudioSourceHandle& handle = *pool.GetSource(key);
    // Set here on each call, because SoftenCrowds looks after the continuous pool only. It starts
    // from ownVolume, so repeated calls do not multiply up.
    handle.source.volume = handle.ownVolume * volume;
}

void SoundPlayer::SetLoopPlaying(AudioSourceHandle& handle, const char* clip, bool playing) const {
    // Nothing to do if it is already as wanted; otherwise each call of SetAero would start the
    // loop from its beginning.
    if (playing == handle.source.IsPlaying()) return;
    if (!playing) return handle.source.Stop();
    handle.source.loop = true;
    handle.source.SetClip(SoundLibrary::Find({clip}).clip);
    handle.source.Play();
    if (isPaused) handle.SetPaused(true);
}

void SoundPlayer::SetAero(float airflowVolume, float airflowPitch, float reentryVolume, const Transform* at) {
    // Kept before the check below, so the last values can be read even without a player or running
    // sound.
    lastAirflowVolume = airflowVolume;
    lastReentryOpacity = reentryVolume;
    if (!main || !Sound::IsRunning()) return;
    AudioSourceHandle &airflow = main->airflowSource, &reentry = main->reentrySource;
    airflow.source.volume = airflowVolume;
    airflow.source.pitch = airflowPitch;
    reentry.source.volume = reentryVolume;
    airflow.followTarget = reentry.followTarget = at ? &at->object : nullptr;
    main->SetLoopPlaying(airflow, "airflow", airflowVolume > 0);
    main->SetLoopPlaying(reentry, "reentry", airflowPitch > 0);
}

// Control

void SoundPlayer::SetPaused(bool on) {
    // Acts only on a change, so sources are not paused or resumed twice.
    if (!main || main->isPaused == on) return;
    main->isPaused = on;
    for (const AudioSourcePool* pool : {&main->oneShotPool, &main->continuousPool, &main->environmentPool})
        for (const auto& [key, handle] : pool->GetActiveSources()) handle->SetPaused(on);
    main->airflowSource.SetPaused(on);
    main->reentrySource.SetPaused(on);
}

void SoundPlayer::StopAllSFX() {
    if (!MayAct()) return;
    for (AudioSourcePool* pool : {&main->oneShotPool, &main->continuousPool, &main->environmentPool}) pool->StopAll();
    main->airflowSource.source.Stop();
    main->reentrySource.source.Stop();
    // A fade left running would write over the level of 1 in the next frame.
    main->mapCameraFade.reset();
    SetMixerVolume("Volume_MapCamera", 1);
    // ApplyFilter does nothing during a pause, so the flag is lowered for this one call and then
    // put back as it was.
    const bool paused = std::exchange(main->isPaused, false);
    ApplyFilter(AudioFilterMode::None, 1);
    main->isPaused = paused;
}

// Levels

void SoundPlayer::SetMasterVolume(float level) { SetMixerVolume("Volume_Master", level); }
void SoundPlayer::SetMusicVolume(float level) { SetMixerVolume("Volume_Music", level); }
void SoundPlayer::SetSFXVolume(float level) {
    for (const char* name : {"Volume_UI", "Volume_SFX", "Volume_Environment"}) SetMixerVolume(name, level);
}

void SoundPlayer::SetCameraMode(bool map) {
    // Undoes the decibels of SetMixerVolume: -6 dB gives about 0.5. The fade begins at the present
    // level, so turning back halfway makes no jump.
    const float now = std::pow(10.0f, Mixer::GetLevel("Volume_MapCamera") / 20);
    if (MayAct()) main->mapCameraFade = {now, map ? mapVolume : 1, 0};
}

void SoundPlayer::FadeMapCamera() {
    if (!mapCameraFade) return;
    mapCameraFade->time += Clock::frameStep;
    // Halfway to the map, at 0.15 s, the level is 0.7, between 1 and 0.4. The cap makes the last
    // part exactly 1, which the test below needs to end the fade.
    const float part = float(std::min(1.0, mapCameraFade->time / mapFadeTime));
    SetMixerVolume("Volume_MapCamera", std::lerp(mapCameraFade->from, mapCameraFade->to, part));
    if (part == 1) mapCameraFade.reset();
}

// Shares the sound between a plain and a filtered path: Space at 0.3 gives 0.7 plain, 0.3 space
// and no water. With None the amount does not matter.
void SoundPlayer::ApplyFilter(AudioFilterMode mode, float amount) {
    if (!MayAct() || main->isPaused) return;
    const bool none = mode == AudioFilterMode::None;
    SetMixerVolume("NoFilter_Volume", none ? 1 : 1 - std::clamp(amount, 0.0f, 1.0f));
    SetMixerVolume("SpaceFilter_Volume", mode == AudioFilterMode::Space ? amount : 0);
    SetMixerVolume("WaterFilter_Volume", mode == AudioFilterMode::Water ? amount : 0);
}

// Every frame

void SoundPlayer::OnLateFrame() {
    // The order counts: orphans go before SoftenCrowds, so they do not make the remaining loops
    // softer, and all volumes and places are set before Sound::Update.
    EndOneShots();
    EndOrphans();
    SoftenCrowds();
    FadeMapCamera();
    UpdatePositions();
    if (const Camera* ears = Ears()) Sound::SetListener(ears->transform().position(), ears->transform().rotation());
    Sound::Update(Clock::unscaledFrameStep);
}

void SoundPlayer::EndOneShots() {
    // Keys are gathered first, because releasing would change the pool while it is being walked
    // through.
    std::vector<std::uint64_t> ended;
    for (const auto& [key, handle] : oneShotPool.GetActiveSources())
        if (!handle->source.IsPlaying()) ended.push_back(key);
    for (const std::uint64_t key : ended) oneShotPool.Release(key);
}

// Loops end with their owners.
void SoundPlayer::EndOrphans() {
    std::vector<std::uint64_t> ended;
    for (const auto& [key, handle] : continuousPool.GetActiveSources())
        if (!handle->followTarget) ended.push_back(key);
    for (const std::uint64_t key : ended) continuousPool.Release(key);
}

// However many equal loops there are, together they are no louder than a few.
void SoundPlayer::SoftenCrowds() {
    // Counted by the clip itself, whoever the owners are.
    std::map<const SoundClip*, float> equal;
    for (const auto& [key, handle] : continuousPool.GetActiveSources()) ++equal[handle->source.clip().get()];
    for (const auto& [key, handle] : continuousPool.GetActiveSources()) {
        // Up to three equal loops keep their full volume. Twelve get sqrt(3 / 12) = 0.5 each; as
        // unlike waves add up by the root of their number, they sound about as loud as three.
        const float share = std::min(1.0f, std::sqrt(fullLoops / equal[handle->source.clip().get()]));
        // Worked out anew from the two kept volumes each frame, so the share does not pile up and
        // loops grow louder again when others end.
        handle->source.volume = handle->ownVolume * handle->askedVolume * share;
    }
}

// The environment pool is left out: its sounds have no target to follow.
void SoundPlayer::UpdatePositions() {
    for (const AudioSourcePool* pool : {&oneShotPool, &continuousPool})
        for (const auto& [key, handle] : pool->GetActiveSources()) handle->UpdatePosition();
    airflowSource.UpdatePosition();
    reentrySource.UpdatePosition();
}
