#include <benchmark/benchmark.h>

#include <unistd.h>

#include "engine/files/Files.h"
#include "engine/files/SafeWriter.h"

int main(int count, char** arguments) {
    benchmark::Initialize(&count, arguments);
    const auto storage = std::filesystem::temp_directory_path() / ("zarvo-bench-" + std::to_string(getpid()));
    Files::UseStorage(storage);  // benches never touch the player's own files
    benchmark::RunSpecifiedBenchmarks();
    SafeWriter::Delete(storage);
}
