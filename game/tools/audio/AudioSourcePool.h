// Sources that are used again and again, each for one owner at a time.
#pragma once

#include <deque>
#include <map>

#include "engine/scene/SceneObject.h"
#include "engine/sound/SoundSource.h"
#include "game/tools/audio/AudioClipConfig.h"

struct AudioSourceHandle {
    explicit AudioSourceHandle(SoundPath path) : source(path) {}
    SoundSource source;
    float ownVolume = 0;            // of the sound itself
    float askedVolume = 1;          // a part of that, as its owner wants it
    Ref<SceneObject> followTarget;  // none: stays where it is

    void PlayOnSource(const AudioClipConfig& config, SceneObject* target, float volumeFactor);
    void UpdatePosition();
    void SetPaused(bool paused) { paused ? source.Pause() : source.Resume(); }
};

class AudioSourcePool {
public:
    using Key = std::uint64_t;  // the number of an object, or any other
    AudioSourcePool(SoundPath path, bool loops) : path(path), loops(loops) {}

    AudioSourceHandle& Take(Key key);
    AudioSourceHandle* GetSource(Key key) const;
    bool Contains(Key key) const { return used.contains(key); }
    void Release(Key key);
    void StopAll();

    const std::map<Key, std::unique_ptr<AudioSourceHandle>>& GetActiveSources() const { return used; }

private:
    const SoundPath path;
    const bool loops;
    std::map<Key, std::unique_ptr<AudioSourceHandle>> used;
    std::deque<std::unique_ptr<AudioSourceHandle>> free;  // the one that rests longest comes first
};
