/*
 * Knows the content and storage folders and reads whole files. Each folder is worked out when
 * first asked for and then kept, unless UseContent or UseStorage has set it; an empty path means
 * not known yet.
 */
#include "engine/files/Files.h"

#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <fstream>

namespace {
std::filesystem::path content, storage;

std::filesystem::path DefaultStorage() {
    // A variable that is set but empty counts as not set. Without a usable HOME, storage ends up
    // below the working folder.
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return std::filesystem::path(data) / "Zarvo";
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home && *home ? home : ".") / ".local/share/Zarvo";
}

std::string ReadOnce(const std::filesystem::path& file) {
    const auto refuse = [&](int why) {
        throw std::runtime_error("The file " + file.string() + " can't be read: " + std::strerror(why));
    };
    // Cleared so that an error left from an earlier call isn't given as the reason. A folder may
    // open without any error, hence EISDIR below.
    errno = 0;
    std::ifstream in(file, std::ios::binary);
    if (!in || std::filesystem::is_directory(file)) refuse(errno ? errno : EISDIR);
    std::error_code isStream;  // one that doesn't know its size
    const auto size = std::filesystem::file_size(file, isStream);
    if (isStream) return {std::istreambuf_iterator(in), {}};
    // Asking for one byte more than the size makes the read run into the end. That sets the fail
    // bit, so only bad() counts as an error, and gcount() gives the length really read.
    std::string text(size + 1, 0);  // up to its end, and one step on
    in.read(text.data(), std::streamsize(text.size()));
    if (in.bad()) refuse(errno ? errno : EIO);
    text.resize(std::size_t(in.gcount()));
    return text;
}
}

std::string Files::ReadText(const std::filesystem::path& file) {
    try {
        return ReadOnce(file);
    } catch (const std::exception&) { return ReadOnce(file); }  // what a disk refuses once may come the next time
}

const std::filesystem::path& Files::Content() {
    if (content.empty()) content = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content";
    return content;
}
const std::filesystem::path& Files::Storage() {
    if (storage.empty()) storage = DefaultStorage();
    return storage;
}
std::filesystem::path Files::Pending() { return Storage() / "Saving" / ".pending"; }
void Files::UseContent(std::filesystem::path folder) { content = std::move(folder); }
void Files::UseStorage(std::filesystem::path folder) { storage = std::move(folder); }
