/*
 * Holds an flock on a file in the folder until the handle is closed.
 */
#include "engine/files/FolderLock.h"

#include <cerrno>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

FolderLock::FolderLock(const std::filesystem::path& folder) {
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    handle = open((folder / ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0666);
    // Doesn't wait. Just EWOULDBLOCK means that another holds the lock; other failures leave taken
    // false.
    taken = handle >= 0 && flock(handle, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
}

FolderLock::~FolderLock() {
    if (handle >= 0) close(handle);
}
