// A disk that refuses to read, also for the one who may do everything.
#pragma once

#include <filesystem>

// The file is there, and no byte of it can be read. Whoever writes it anew puts a plain file in its place.
inline void RefuseFile(const std::filesystem::path& file) {
    std::filesystem::create_directories(file.parent_path());
    std::filesystem::remove(file);
    std::filesystem::create_symlink("/proc/self/mem", file);
}
inline bool IsRefused(const std::filesystem::path& file) { return std::filesystem::is_symlink(file); }

// Nobody gets into the folder.
inline void RefuseFolder(const std::filesystem::path& folder) {
    std::filesystem::remove_all(folder);
    std::filesystem::create_symlink(folder, folder);
}
