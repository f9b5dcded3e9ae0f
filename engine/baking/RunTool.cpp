/*
 * Runs a program found through PATH and throws if it cannot be started or does not end with exit
 * code 0. The child's error stream goes into a pipe, whose text becomes the end of the exception's
 * message; its other streams stay those of the caller.
 */
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstring>
#include <stdexcept>

#include "engine/baking/Baker.h"

extern char** environ;

namespace {
std::string ReadAll(int pipe) {
    std::string text;
    char piece[4096];
    for (ssize_t count; (count = read(pipe, piece, sizeof piece)) > 0;) text.append(piece, std::size_t(count));
    while (!text.empty() && text.back() == '\n') text.pop_back();
    return text;
}
}

// The words must hold at least the program's name. The argument pointers lead into these strings,
// so words has to outlive the spawn.
void RunTool(const std::vector<std::string>& words) {
    std::vector<char*> arguments;
    for (const std::string& word : words) arguments.push_back(const_cast<char*>(word.c_str()));
    arguments.push_back(nullptr);

    int complaints[2];
    if (pipe(complaints)) throw std::runtime_error(std::strerror(errno));
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, complaints[1], STDERR_FILENO);
    posix_spawn_file_actions_addclose(&actions, complaints[0]);
    posix_spawn_file_actions_addclose(&actions, complaints[1]);
    pid_t child = 0;
    const int refused = posix_spawnp(&child, arguments[0], &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    // The parent's writing end must be closed before reading: while it is open, ReadAll would
    // never meet the end of the pipe.
    close(complaints[1]);
    // Reading comes before waitpid, since a child that fills the pipe would block and never exit.
    const std::string said = refused ? std::strerror(refused) : ReadAll(complaints[0]);
    close(complaints[0]);

    int status = 0;
    if (refused || waitpid(child, &status, 0) < 0 || !WIFEXITED(status) || WEXITSTATUS(status))
        throw std::runtime_error(words[0] + " failed: " + said);
}
