/*
 * Stores, in a small text file within the baked folder, which files each result was made from and
 * a stamp of each. The next run reads it, asks IsFresh for each result, and fills a new record
 * through Keep for what stays and Add for what was baked.
 */
#include "engine/baking/BakeRecord.h"

#include <fstream>

namespace fs = std::filesystem;

namespace {
const char* const fileName = ".baked";

// Size and time of the last change. A missing file has a stamp as well, so its coming or going
// counts as a change. Stamps hold no spaces, as Read takes each as one word.
std::string Stamp(const fs::path& file) {
    std::error_code gone;
    const auto size = fs::file_size(file, gone);
    if (gone) return "gone";
    return std::to_string(size) + "@" + std::to_string(fs::last_write_time(file).time_since_epoch().count());
}
}

BakeRecord BakeRecord::Read(const fs::path& folder) {
    BakeRecord record;
    std::ifstream in(folder / fileName);
    fs::path result;
    std::size_t count;
    // Paths are written and read in quotes, so they may hold spaces. Without a file the first read
    // fails and the record stays empty.
    for (Entry entry; in >> result >> entry.version >> count; record.entries[result] = std::move(entry), entry = {}) {
        fs::path file;
        for (std::string stamp; count && in >> file >> stamp; --count) entry.read[file] = stamp;
    }
    return record;
}

void BakeRecord::Write(const fs::path& folder) const {
    std::ofstream out(folder / fileName);
    for (const auto& [result, entry] : entries) {
        out << result << ' ' << entry.version << ' ' << entry.read.size();
        for (const auto& [file, stamp] : entry.read) out << ' ' << file << ' ' << stamp;
        out << '\n';
    }
}

bool BakeRecord::IsFresh(const fs::path& result, const BakeJob& job, int version) const {
    const auto found = entries.find(result);
    if (found == entries.end() || found->second.version != version || !fs::exists(job.result)) return false;
    const auto& read = found->second.read;
    // The source itself must be among the files read: another source may now lead to the same
    // result, as when a file changes its ending.
    return read.contains(job.source) &&
           std::all_of(read.begin(), read.end(), [](const auto& file) { return Stamp(file.first) == file.second; });
}

void BakeRecord::Add(const fs::path& result, const BakeJob& job, int version) {
    Entry& entry = entries[result] = {version, {}};
    entry.read[job.source] = Stamp(job.source);
    // Add comes after the step has run, because steps may fill alsoReads while they bake.
    for (const fs::path& file : job.alsoReads) entry.read[file] = Stamp(file);
}

void BakeRecord::Keep(const BakeRecord& before, const fs::path& result) { entries[result] = before.entries.at(result); }

std::vector<fs::path> BakeRecord::Results() const {
    std::vector<fs::path> results;
    for (const auto& [result, entry] : entries) results.push_back(result);
    return results;
}
