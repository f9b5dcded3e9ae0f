// Plays the sounds of the game, and sets the levels of the mixer. Until a scene has one, all its calls are silent.
//
//   SoundPlayer::PlaySFXClip({"separation"}, object.transform);
#pragma once

#include "game/tools/audio/AudioSourcePool.h"

class Camera;

enum class AudioFilterMode { None, Space, Water };

class SoundPlayer final : public Component {
public:
    static inline Ref<SoundPlayer> main;
    static constexpr int callOrder = 20000;  // when everything is where the picture shows it

    // Once
    static void PlaySFXClip(const AudioClip& clip, const Transform& at);  // following `at`
    static void PlaySFXClip(const AudioClip& clip, const Double3& place, float volume = 1);
    static void PlayUIClip(const AudioClip& clip, bool throttled = false);

    // For as long as the owner lives, or until it is stopped. Played again, only its volume changes.
    static void PlayContinuousSFX(const AudioClip& clip, SceneObject& owner, float volume);
    static void StopContinuousSFX(const SceneObject& owner);

    // Sounds of a place, heard all around, by name
    static void SetEnvironmentalClipPlaying(const AudioClip& clip, bool playing, float volume);

    static void SetPaused(bool on);  // every sound but interface and music
    static void StopAllSFX();        // the same ones; and everything is heard plainly again

    // Levels from 0 to 1
    static void SetMasterVolume(float level);
    static void SetMusicVolume(float level);
    static void SetSFXVolume(float level);

    // Where it is heard
    static inline Ref<Camera> ears;       // in flight the world's camera, in map view too; none: the last one
    static void SetCameraMode(bool map);  // quieter on the map
    static void ApplyFilter(AudioFilterMode mode, float amount);

    // Wind and fire around the player's vessel; no `at`: none
    static void SetAero(float airflowVolume, float airflowPitch, float reentryVolume, const Transform* at);
    static inline float lastAirflowVolume = 0, lastReentryOpacity = 0;

    SoundPlayer() { main = this; }
    void OnCreated() override;
    void OnLateFrame() override;

private:
    struct Fade {
        float from, to;
        double time;
    };
    static std::uint64_t KeyOf(const std::string& name) { return std::hash<std::string>()(name); }
    static AudioSourceHandle* PlayOnce(const AudioClip& clip, SceneObject* target);
    bool StartsTooOften(const std::string& name);
    void SetLoopPlaying(AudioSourceHandle& handle, const char* clip, bool playing) const;
    void EndOneShots();
    void EndOrphans();
    void SoftenCrowds();
    void FadeMapCamera();
    void UpdatePositions();

    AudioSourcePool oneShotPool{SoundPath::Effects, false}, continuousPool{SoundPath::Effects, true},
        environmentPool{SoundPath::Environment, true};
    AudioSourceHandle uiSources[2]{AudioSourceHandle(SoundPath::Interface), AudioSourceHandle(SoundPath::Interface)};
    std::size_t lastUISource = 0;
    AudioSourceHandle airflowSource{SoundPath::Effects}, reentrySource{SoundPath::Effects};
    bool isPaused = false;
    double lastUIClipTime = -1;  // in real time, as the next
    std::map<std::string, std::vector<double>> lastStarts;
    std::uint64_t oneShots = 0;
    std::optional<Fade> mapCameraFade;
};
