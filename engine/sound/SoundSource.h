// Something that can sound: plays one clip at a time.
//
//   SoundSource horn(SoundPath::Effects);
//   horn.SetClip(clip);
//   horn.place = ship.position();
//   horn.Play();
#pragma once

#include <memory>
#include <optional>

#include "engine/math/Double3.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/SoundClip.h"

class SoundSource {
public:
    explicit SoundSource(SoundPath path);
    ~SoundSource();
    SoundSource(const SoundSource&) = delete;

    // May change at any time; heard from the next frame
    float volume = 1, pitch = 1;
    bool loop = false;
    std::optional<Double3> place;  // in the scene. None: heard everywhere alike, as all stereo clips are

    void SetClip(std::shared_ptr<const SoundClip> clip);  // ends the one before
    const std::shared_ptr<const SoundClip>& clip() const { return playing; }
    // Follows without a gap when the clip ends, and from then on loops. Both are streamed, and alike in rate and sides.
    void SetNext(std::shared_ptr<const SoundClip> next);

    void Play();  // from the beginning
    void Stop();
    void Pause();
    void Resume();           // goes on where it was
    bool IsPlaying() const;  // also while it is paused
    bool IsSilent() const;   // also the last trace of a stopped sound is gone

private:
    friend class Sound;
    struct Stream;
    void Refresh();  // once a frame
    void Tell();

    const SoundPath path;
    unsigned source = 0;
    std::shared_ptr<const SoundClip> playing;
    std::unique_ptr<Stream> stream;
    bool paused = false, ending = false;
    float fade = 1;  // nothing stops or goes on with a click: that takes some frames
    // What the device was told last: each word to it costs time.
    struct Told {
        Mixer::Tone tone{-1, -1};
        float gain = -1, pitch = -1;
        bool loop = false, isPlaced = false;
        Double3 at;
    };
    std::optional<Told> told;
};
