// The real program, played by a script without a window, as a player would.
#pragma once

#include <cstdio>
#include <filesystem>

#include <unistd.h>
#include <nlohmann/json.hpp>

#include "engine/fields/Json.h"

struct PlayedGame {
    int exitCode;
    Json state;  // what the last `state` printed

    static PlayedGame Play(const std::filesystem::path& script, const std::filesystem::path& data,
                           const std::string& options) {
        const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "zarvo";
        const std::string command = program.string() + " --headless --size 1280x720 " + options + " --data " +
                                    data.string() + " --drive " + script.string();
        FILE* output = popen(command.c_str(), "r");
        std::string last;
        char line[8192];
        // A state has to fit into one read of 8191 characters, because only pieces that begin with
        // a brace are kept.
        while (std::fgets(line, sizeof(line), output))
            if (line[0] == '{') last = line;
        // This is the wait status, not the bare exit code: 0 means a normal end with 0, while an
        // exit with 1 shows as 256 on Linux.
        const int exitCode = pclose(output);
        return {exitCode, last.empty() ? Json() : ParseJson(last)};
    }
    // Whatever an earlier run left under this name is deleted. The folder itself is not created
    // here.
    static std::filesystem::path Folder(const std::string& name) {  // empty
        const auto folder = std::filesystem::temp_directory_path() / ("zarvo-" + name + "-" + std::to_string(getpid()));
        std::filesystem::remove_all(folder);
        return folder;
    }
};
