/*
 * Reads and writes sound files through libsndfile, as floats whatever the file holds. Reader and
 * writer each own an open handle in a File, which closes it when destroyed, also if the
 * constructor around it throws. Failures to open or write become exceptions that begin with the
 * path.
 */
#include "engine/sound/SoundFile.h"

#include <algorithm>
#include <stdexcept>

#include <sndfile.h>

namespace {
SNDFILE* Open(const std::filesystem::path& path, int mode, SF_INFO& info) {
    SNDFILE* opened = sf_open(path.c_str(), mode, &info);
    if (!opened) throw std::runtime_error(path.string() + ": " + sf_strerror(nullptr));
    return opened;
}
}

struct SoundReader::File {
    // Stands before handle, since opening the file fills it in.
    SF_INFO info{};
    SNDFILE* handle;
    explicit File(const std::filesystem::path& path) : handle(Open(path, SFM_READ, info)) {}
    ~File() { sf_close(handle); }
};

// A file without frames is refused too, so a finished reader has a length above 0.
SoundReader::SoundReader(const std::filesystem::path& path) : file(std::make_unique<File>(path)) {
    if (channels() <= 2 && length() > 0) return;
    throw std::runtime_error(path.string() + ": a sound in mono or stereo is wanted");
}
SoundReader::~SoundReader() = default;

int SoundReader::channels() const { return file->info.channels; }
int SoundReader::rate() const { return file->info.samplerate; }
std::size_t SoundReader::length() const { return std::size_t(std::max<sf_count_t>(0, file->info.frames)); }
std::string SoundReader::title() const {
    const char* text = sf_get_string(file->handle, SF_STR_TITLE);
    return text ? text : "";
}

// Counts in frames, so the target needs room for frames times channels samples. An error looks
// like the end of the file: 0.
std::size_t SoundReader::Read(float* to, std::size_t frames) {
    return std::size_t(std::max<sf_count_t>(0, sf_readf_float(file->handle, to, sf_count_t(frames))));
}
void SoundReader::Rewind() { sf_seek(file->handle, 0, SEEK_SET); }

struct SoundWriter::File {
    std::filesystem::path path;
    SF_INFO info;
    SNDFILE* handle;
    File(const std::filesystem::path& path, SF_INFO format)
        : path(path), info(format), handle(Open(path, SFM_WRITE, info)) {}
    ~File() { sf_close(handle); }
};

SoundWriter::SoundWriter(const std::filesystem::path& path, const SoundFormat& format) {
    SF_INFO info{};
    info.channels = format.channels;
    info.samplerate = format.rate;
    info.format = format.quality < 0 ? SF_FORMAT_WAV | SF_FORMAT_FLOAT : SF_FORMAT_OGG | SF_FORMAT_VORBIS;
    file = std::make_unique<File>(path, info);
    double quality = format.quality;
    // Quality and title must reach libsndfile before the first samples do.
    if (quality >= 0) sf_command(file->handle, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    if (!format.title.empty()) sf_set_string(file->handle, SF_STR_TITLE, format.title.c_str());
}
SoundWriter::~SoundWriter() = default;

void SoundWriter::Write(const float* samples, std::size_t frames) {
    constexpr std::size_t portion = 4096;  // the packer keeps each on its stack
    // 10000 frames go out as 4096, 4096 and 1808, and the pointer moves on by frames times
    // channels.
    for (std::size_t done = 0; done < frames; done += portion) {
        const sf_count_t count = sf_count_t(std::min(portion, frames - done));
        if (sf_writef_float(file->handle, samples + done * std::size_t(file->info.channels), count) != count)
            throw std::runtime_error(file->path.string() + ": " + sf_strerror(file->handle));
    }
}

// Closing the handle writes out what is still held back. From then on file is null, so no Write
// may follow.
void SoundWriter::Finish() { file.reset(); }
