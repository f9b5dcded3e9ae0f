// A sound from a file. Short ones are kept in memory, long ones are read while they play.
#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

class SoundClip {
public:
    explicit SoundClip(const std::filesystem::path& file);  // any thread. Throws with the file and the reason
    ~SoundClip();
    SoundClip(const SoundClip&) = delete;

    const std::filesystem::path& file() const { return path; }
    const std::string& title() const { return name; }  // as its file says, or that file's name
    double length() const { return seconds; }          // seconds at its own pitch
    bool IsStreamed() const { return samples.empty(); }
    bool IsStereo() const { return channels == 2; }  // then it is heard everywhere alike

private:
    friend class SoundSource;
    unsigned Buffer() const;  // on the device that is open now

    std::filesystem::path path;
    std::string name;
    int channels = 1, rate = 48000;
    double seconds = 0;
    std::vector<std::int16_t> samples;
    mutable unsigned buffer = 0;
    mutable int device = 0;
};
