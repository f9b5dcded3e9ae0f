/*
 * Runs the game as a separate process and collects what it prints. Play writes the script into the
 * data folder, starts the program through the shell and turns its output into states. Folder gives
 * a path for the data, which Play creates, and Read fetches a script kept with the tests.
 */
#include "tests/game/screens/app/DrivenRun.h"

#include <cstdio>
#include <fstream>
#include <sstream>

#include <unistd.h>

#include "engine/files/Files.h"
#include "engine/log/Log.h"
#include "tests/SourceFolder.h"

DrivenRun DrivenRun::Play(const std::string& script, const std::filesystem::path& data, const std::string& options) {
    std::filesystem::create_directories(data);
    const std::filesystem::path file = data / "test.drive", log = data.string() + ".log",
                                program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "zarvo";
    // The temporary stream closes at the end of this statement, so the script is on disk before
    // the program starts.
    std::ofstream(file) << script;
    // Under the sanitizers, what system libraries leave behind at the end of the program doesn't count.
    const std::string command = "ASAN_OPTIONS=detect_leaks=0 " + program.string() + " --headless " + options +
                                " --data " + data.string() + " --drive " + file.string() + " 2>" + log.string();
    FILE* output = popen(command.c_str(), "r");
    DrivenRun run{};
    char line[4096];
    while (std::fgets(line, sizeof(line), output))
        if (line[0] == '{') run.states.push_back(ParseJson(line));
    // This is the wait status, so 0 means a normal end, while an exit code of 1 reads as 256 on
    // Linux.
    run.exitCode = pclose(output);
    Log::Info(Files::ReadText(log));
    std::filesystem::remove(log);
    return run;
}

std::string DrivenRun::Read(const std::string& file) {
    std::stringstream text;
    text << std::ifstream(std::filesystem::path(sourceFolder) / "tests" / file).rdbuf();
    return text.str();
}

std::filesystem::path DrivenRun::Folder(const std::string& name) {
    // The process id keeps test processes that run side by side out of each other's folders.
    const auto folder = std::filesystem::temp_directory_path() / ("zarvo-" + name + "-" + std::to_string(getpid()));
    std::filesystem::remove_all(folder);
    return folder;
}
