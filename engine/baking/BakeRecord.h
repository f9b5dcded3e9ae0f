// What was baked from which files, and how old they were: tells the next run what it can leave alone.
#pragma once

#include <map>

#include "engine/baking/Baker.h"

class BakeRecord {
public:
    static BakeRecord Read(const std::filesystem::path& folder);  // empty when there is none
    void Write(const std::filesystem::path& folder) const;

    // Results are named by their path within the baked folder.
    bool IsFresh(const std::filesystem::path& result, const BakeJob& job, int version) const;
    void Add(const std::filesystem::path& result, const BakeJob& job, int version);
    void Keep(const BakeRecord& before, const std::filesystem::path& result);
    bool Has(const std::filesystem::path& result) const { return entries.contains(result); }
    std::vector<std::filesystem::path> Results() const;

private:
    struct Entry {
        int version = 0;
        std::map<std::filesystem::path, std::string> read;  // with a stamp that changes when the file does
    };
    std::map<std::filesystem::path, Entry> entries;
};
