// Values that the server can set from afar, by key. What was fetched counts once it is activated.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

class RemoteConfig {
public:
    static void Init();
    // Tells whether both worked. `onComplete` may be none.
    static void FetchAndActivate(std::function<void(bool)> onComplete);

    // The value as that type, or the fallback: also before anything was fetched.
    static std::string GetString(const std::string& key, const std::string& fallback);
    static std::int64_t GetLong(const std::string& key, std::int64_t fallback);
    static bool GetBool(const std::string& key, bool fallback);
    static double GetDouble(const std::string& key, double fallback);
};
