// Sound files. Samples go from -1 to 1; those of stereo files alternate: left, right, left ...
// Both throw with the file and the reason.
#pragma once

#include <cstddef>
#include <filesystem>
#include <memory>
#include <string>

struct SoundFormat {
    int channels = 1, rate = 48000;  // frames a second; a frame has a sample for each channel
    double quality = -1;             // 0 to 1: packed as Ogg Vorbis. Below 0: a plain WAV file
    std::string title{};
};

class SoundReader {
public:
    explicit SoundReader(const std::filesystem::path& file);
    ~SoundReader();

    int channels() const;
    int rate() const;
    std::size_t length() const;  // in frames
    std::string title() const;

    std::size_t Read(float* to, std::size_t frames);  // fewer only at the end
    void Rewind();

private:
    struct File;
    std::unique_ptr<File> file;
};

class SoundWriter {
public:
    SoundWriter(const std::filesystem::path& file, const SoundFormat& format);
    ~SoundWriter();
    void Write(const float* samples, std::size_t frames);
    void Finish();  // only now the file is whole

private:
    struct File;
    std::unique_ptr<File> file;
};
