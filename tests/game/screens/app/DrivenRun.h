// The real program, played by a script without a window, as a player would.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include <nlohmann/json.hpp>

#include "engine/fields/Json.h"

struct DrivenRun {
    int exitCode;
    std::vector<Json> states;  // what each `state` printed

    static DrivenRun Play(const std::string& script, const std::filesystem::path& data, const std::string& options);
    static std::string Read(const std::string& file);              // one of the tests
    static std::filesystem::path Folder(const std::string& name);  // empty, for nobody else
};
