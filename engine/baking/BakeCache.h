// What took long to bake is kept for all checkouts on this machine, by what went into it: ~/.cache/zarvo/baked.
// Results that nobody asked for in a month go.
#pragma once

#include "engine/baking/Baker.h"

class BakeCache {
public:
    // Everything that counts for the result.
    explicit BakeCache(std::string_view inputs);

    bool Take(const std::filesystem::path& result) const;  // false: not known yet
    void Keep(const std::filesystem::path& result) const;  // trouble with the disk only costs time later

private:
    std::filesystem::path folder, kept;
};
