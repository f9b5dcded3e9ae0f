/*
 * The text goes into a numbered file in the pending folder, is flushed to disk and only then
 * renamed over its target. If that folder is on another disk, the same happens again beside the
 * target. Helpers throw the bare reason; WriteWholeFile removes the temporary file and puts the
 * path in front.
 */
#include "engine/files/WholeFile.h"

#include <atomic>
#include <cstring>
#include <mutex>

#include <fcntl.h>
#include <signal.h>
#include <unistd.h>

#include "engine/files/Files.h"

using Path = std::filesystem::path;

namespace {
[[noreturn]] void Fail() { throw std::runtime_error(std::strerror(errno)); }

void MakeFolder(const Path& folder) {
    std::error_code problem;
    std::filesystem::create_directories(folder, problem);
    if (problem) throw std::runtime_error(problem.message());
}

// Left by a run that was killed while it wrote.
void RemoveLeftovers(const Path& folder) {
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        // A leftover "4711-3" gives process 4711. Names without a leading number give 0 and stay.
        const int process = std::atoi(entry.path().filename().c_str());
        // Signal 0 only asks whether the process exists. Another user's live process fails with
        // EPERM, so its file stays.
        if (process > 0 && kill(process, 0) != 0 && errno == ESRCH) std::filesystem::remove(entry.path());
    }
}

Path NewTemporary(const Path& folder) {
    static std::atomic<int> count = 0;
    static std::once_flag tidied;
    MakeFolder(folder);
    // Once per program run, before the first name is given out. If it throws, the next call tries
    // again.
    std::call_once(tidied, RemoveLeftovers, folder);
    // The process number keeps running programs apart, the count keeps threads apart: "4711-1",
    // "4711-2".
    return folder / (std::to_string(getpid()) + "-" + std::to_string(++count));
}

void WriteAll(const Path& file, std::string_view text) {
    const int handle = open(file.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0666);
    if (handle < 0) Fail();
    bool good = true;
    while (good && !text.empty()) {
        const ssize_t written = write(handle, text.data(), text.size());
        // A write may take only part of the text; the rest follows in the next round.
        if (written >= 0) text.remove_prefix(written);
        else good = errno == EINTR;
    }
    // The content must be on disk before the rename, or a crash could leave the new name on an
    // empty file.
    good = good && fdatasync(handle) == 0;
    // close() may change errno, which Fail still needs.
    const int problem = errno;
    close(handle);
    errno = problem;
    if (!good) Fail();
}
}

void WriteWholeFile(const Path& file, std::string_view text) {
    Path temporary;
    try {
        MakeFolder(file.parent_path());
        temporary = NewTemporary(Files::Pending());
        WriteAll(temporary, text);
        if (rename(temporary.c_str(), file.c_str()) == 0) return;
        if (errno != EXDEV) Fail();
        // The folder lies on another disk: there the text has to wait beside its place.
        std::filesystem::remove(temporary);
        temporary = file.string() + ".pending";
        WriteAll(temporary, text);
        if (rename(temporary.c_str(), file.c_str()) != 0) Fail();
    } catch (const std::exception& problem) {
        std::error_code ignored;
        std::filesystem::remove(temporary, ignored);
        throw std::runtime_error(file.string() + ": " + problem.what());
    }
}
