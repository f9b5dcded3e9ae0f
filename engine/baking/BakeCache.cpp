/*
 * Keeps baked results in a folder of the user's cache, each under a name made from its inputs.
 * Take links or copies a kept result to where it is wanted; Keep stores a new one and clears out
 * old ones. Without a cache folder, Take finds nothing and Keep does nothing.
 */
#include "engine/baking/BakeCache.h"

#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>

#include "engine/files/Fingerprint.h"

namespace fs = std::filesystem;

namespace {
constexpr std::chrono::hours longest(30 * 24);

fs::path CacheFolder() {
    if (const char* folder = std::getenv("XDG_CACHE_HOME"); folder && *folder) return fs::path(folder) / "zarvo/baked";
    if (const char* home = std::getenv("HOME"); home && *home) return fs::path(home) / ".cache/zarvo/baked";
    return {};
}

// Two fingerprints of 16 hex digits each, the second with another seed, and the closing zero make
// 33 characters.
std::string NameFor(std::string_view inputs) {
    char name[33];
    std::snprintf(name, sizeof name, "%016llx%016llx", (unsigned long long)(FingerprintOf(inputs)),
                  (unsigned long long)(FingerprintOf(inputs, 0x9ae16a3b2f90404f)));
    return name;
}

// Links cost no room, but reach only as far as the disk.
void Copy(const fs::path& from, const fs::path& to) {
    std::error_code problem;
    fs::copy(from, to, fs::copy_options::recursive | fs::copy_options::create_hard_links, problem);
    if (!problem) return;
    // The failed attempt may have left some files behind, so the copy starts afresh.
    fs::remove_all(to);
    fs::copy(from, to, fs::copy_options::recursive);
}

void RemoveOld(const fs::path& folder) {
    for (const auto& entry : fs::directory_iterator(folder))
        if (fs::file_time_type::clock::now() - entry.last_write_time() > longest) fs::remove_all(entry);
}
}

BakeCache::BakeCache(std::string_view inputs) : folder(CacheFolder()), kept(folder / NameFor(inputs)) {}

bool BakeCache::Take(const fs::path& result) const {
    std::error_code problem;
    if (folder.empty() || !fs::exists(kept, problem)) return false;
    try {
        Copy(kept / "result", result);
        // RemoveOld goes by this time, so a result that is still in use doesn't age.
        fs::last_write_time(kept, fs::file_time_type::clock::now(), problem);
        return true;
    } catch (const fs::filesystem_error&) {
        fs::remove_all(result, problem);
        return false;
    }
}

void BakeCache::Keep(const fs::path& result) const {
    if (folder.empty()) return;
    // Built under a name of this process's own and then renamed, so others don't find a
    // half-filled result. If the rename fails because the result is already there, the last line
    // clears this one away.
    const fs::path coming = kept.string() + "-" + std::to_string(getpid());
    std::error_code problem;
    try {
        fs::create_directories(coming);
        Copy(result, coming / "result");
        fs::rename(coming, kept, problem);  // whoever was faster had the same
        RemoveOld(folder);
    } catch (const fs::filesystem_error&) {}
    fs::remove_all(coming, problem);
}
