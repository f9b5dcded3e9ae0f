// The device that makes sounds heard, and the ears in the scene.
#pragma once

#include <filesystem>
#include <vector>

#include "engine/math/Rotation.h"

class SoundSource;

class Sound {
public:
    static void Start();          // without a sound card everything works, in silence
    static void StartInMemory();  // nothing is played; Render brings what would be heard
    static void Stop();
    static bool IsRunning() { return context; }
    static bool IsInMemory() { return isInMemory; }

    static void SetListener(const Double3& place, const Rotation& turn);
    static void Update(double seconds);  // once a frame, with its real time

    // In memory
    static constexpr int rate = 48000;                      // frames a second
    static std::vector<float> Render(std::size_t count);    // the next frames: left, right, left ...
    static void Record(const std::filesystem::path& file);  // from now on, as WAV; throws when it can't

private:
    friend class SoundClip;
    friend class SoundSource;
    static int device() { return number; }  // another one each time
    static int bestResampler();
    static void Filter(unsigned source, float treble);
    static bool Open(void* device, bool inMemory, int framesPerSecond = rate);

    static inline Double3 ears;
    static inline void* context = nullptr;
    static inline int number = 0;
    static inline bool isInMemory = false;
    static inline double unheard = 0;  // frames
    static inline std::vector<SoundSource*> sources;
};
