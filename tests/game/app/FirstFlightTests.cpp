// The real program, played by a script without a window, as a player would.
#include <cstdio>
#include <filesystem>
#include <fstream>

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

#include "engine/fields/Json.h"

namespace {
namespace fs = std::filesystem;

struct Played {
    int exitCode;
    Json state;  // what the last `state` printed
};

Played Play(const fs::path& script, const fs::path& data) {
    // The program is expected in the same folder as the running test.
    const fs::path program = fs::read_symlink("/proc/self/exe").parent_path() / "zarvo";
    const std::string command =
        program.string() + " --headless --scene Game --size 1280x720 --data " + data.string() + " --drive " + script.string();
    FILE* output = popen(command.c_str(), "r");
    std::string last;
    char line[4096];
    // Other output is passed over; each line that begins with a brace replaces the one before, so
    // the last state remains.
    while (std::fgets(line, sizeof(line), output))
        if (line[0] == '{') last = line;
    const int exitCode = pclose(output);
    return {exitCode, last.empty() ? Json() : ParseJson(last)};
}
}

TEST(FirstFlight, AFewKeysReachAnOrbitThatIsStillThereTomorrow) {
    // The process number keeps runs at the same time out of each other's folders.
    const fs::path data = fs::temp_directory_path() / ("zarvo-first-flight-" + std::to_string(getpid()));
    const Played flight = Play(fs::path(SOURCE_FOLDER) / "tests/game/app/FirstFlight.drive", data);
    ASSERT_EQ(flight.exitCode, 0);
    EXPECT_GT(flight.state["periapsis"], 20500);  // above the air
    EXPECT_EQ(flight.state["stages"], 1);

    const fs::path again = data / "again.drive";
    // The nameless stream closes at the end of this statement, so the script is complete before
    // the program reads it.
    std::ofstream(again) << "until scene Game 60\nwait 1\nstate\nquit\n";
    // The second run gets the same data folder and no flying, so what it reports must come from
    // what the first one left there.
    const Played next = Play(again, data);
    EXPECT_EQ(next.exitCode, 0);
    for (const char* same : {"periapsis", "apoapsis"}) EXPECT_NEAR(next.state[same], flight.state[same], 50) << same;
    for (const char* same : {"parts", "stages", "player", "planet"})
        EXPECT_EQ(next.state[same], flight.state[same]) << same;
    fs::remove_all(data);
}
