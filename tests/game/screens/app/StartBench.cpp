// From the command line to the first picture of it, in the real program: the title against the launch pad.
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include <sys/resource.h>
#include <unistd.h>

namespace {
namespace fs = std::filesystem;

// The times of child processes that have ended and been waited for, user and system together.
// std::system waits for its child, so two readings around it differ by what that one run took.
double ProcessorSecondsOfChildren() {
    rusage used;
    getrusage(RUSAGE_CHILDREN, &used);
    const auto seconds = [](const timeval& time) { return double(time.tv_sec) + double(time.tv_usec) * 1e-6; };
    return seconds(used.ru_utime) + seconds(used.ru_stime);
}

// A moment after the scene has opened, the loading screen before it is gone.
double SecondsTo(const std::string& scene, const fs::path& folder) {
    // The stream is a temporary, closed at the end of this statement, so the whole script is on
    // disk before the program reads it.
    std::ofstream(folder / "start.drive")
        << "until scene " + scene + " 60\nwait 0.3\npicture " + (folder / "first.png").string() + "\nquit\n";
    // The program is looked for beside the benchmark's own executable, whatever the working
    // directory is.
    const std::string command = (fs::read_symlink("/proc/self/exe").parent_path() / "zarvo").string() +
                                " --headless --scene " + scene + " --data " + (folder / "data").string() + " --drive " +
                                (folder / "start.drive").string() + " > /dev/null";
    const double before = ProcessorSecondsOfChildren();
    // A run that fails must not pass for a quick one, so it ends the benchmark.
    if (std::system(command.c_str())) throw std::runtime_error(command);
    return ProcessorSecondsOfChildren() - before;
}

void Start(benchmark::State& state) {
    // The process number keeps two benchmarks that run at once out of each other's data.
    const fs::path folder = fs::temp_directory_path() / ("zarvo-start-" + std::to_string(getpid()));
    fs::create_directories(folder);
    // Higher than a run will take, so the first one replaces it. Of 2.0, 1.8 and 1.9 seconds, 1.8
    // stays: the run least disturbed by other work.
    double title = 1e9, pad = 1e9;
    for (auto _ : state) {
        title = std::min(title, SecondsTo("Home", folder));
        pad = std::min(pad, SecondsTo("Game", folder));
    }
    state.counters["title, seconds"] = title;
    // Both are measured in turn on the same machine, so the ratio says more than the seconds when
    // machines differ.
    state.counters["title, times the pad"] = title / pad;
    fs::remove_all(folder);
}
}

BENCHMARK(Start)->Name("saves: start to the title")->Unit(benchmark::kMillisecond)->Iterations(5);
