/*
 * Lends sound sources to owners known by a key. Take moves a handle from the resting ones to the
 * used ones, or makes a new one, and Release stops it and moves it back.
 */
#include "game/tools/audio/AudioSourcePool.h"

void AudioSourceHandle::PlayOnSource(const AudioClipConfig& config, SceneObject* target, float volumeFactor) {
    followTarget = target;
    askedVolume = volumeFactor;
    ownVolume = config.Volume();
    source.SetClip(config.clip);
    source.volume = ownVolume * volumeFactor;
    source.pitch = config.RandomPitch();
    // A handle used before may still hold a place; without a target it would sound from there.
    source.place.reset();
    UpdatePosition();
    source.Play();
}

void AudioSourceHandle::UpdatePosition() {
    if (followTarget) source.place = followTarget->transform.position();
}

AudioSourceHandle& AudioSourcePool::Take(Key key) {
    std::unique_ptr<AudioSourceHandle> handle;
    // Only the longest resting one is asked: if even that can still be heard, a new source is made
    // rather than cutting it off.
    if (!free.empty() && free.front()->source.IsSilent()) {
        handle = std::move(free.front());
        free.pop_front();
    } else handle = std::make_unique<AudioSourceHandle>(path);
    handle->source.loop = loops;
    return *(used[key] = std::move(handle));
}

AudioSourceHandle* AudioSourcePool::GetSource(Key key) const {
    const auto found = used.find(key);
    return found == used.end() ? nullptr : found->second.get();
}

void AudioSourcePool::Release(Key key) {
    const auto found = used.find(key);
    if (found == used.end()) return;
    found->second->source.Stop();
    free.push_back(std::move(found->second));
    used.erase(found);
}

void AudioSourcePool::StopAll() {
    while (!used.empty()) Release(used.begin()->first);
}
