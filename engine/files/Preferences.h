// Numbers that outlive the program, by name. Main thread only.
#pragma once

#include <cstdint>
#include <string>

class Preferences {
public:
    static std::int64_t GetInt(const std::string& name, std::int64_t fallback);

    // Written to disk at once, in the background
    static void SetInt(const std::string& name, std::int64_t value);
};
