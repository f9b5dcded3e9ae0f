/*
 * Measures how fast a large world becomes JSON text and comes back, through JsonWrapper and
 * through the bare nlohmann library for comparison. LargeWorld makes the data, WorldText keeps its
 * text for the cases that read or save, and CountBytes turns the iterations into a byte rate. The
 * cases that need a file write bench-world.json into the storage folder and delete it after their
 * loop.
 */
#include <benchmark/benchmark.h>
#include <nlohmann/json.hpp>

#include "engine/files/Files.h"
#include "game/tools/core/files/JsonWrapper.h"

namespace {
// FIELDS names the members for the wrapper, while DocumentOf lists them by hand. A member added
// here belongs in both, or the two writers no longer do the same work.
struct Part {
    std::string name;
    Double3 place;
    Vector3 rotation{0};
    double mass = 0;
    float temperature = 300;
    std::vector<double> tanks;
    FIELDS(Part, name, place, rotation, mass, temperature, tanks)
};
struct Rocket {
    std::string name;
    std::int64_t id = 0;
    std::vector<Part> parts;
    FIELDS(Rocket, name, id, parts)
};
struct World {
    std::vector<Rocket> rockets;
    FIELDS(World, rockets)
};

// About 5 MB of text: 200 rockets of 150 parts
World LargeWorld() {
    World world;
    // The values come from the indexes alone, so the text is the same in each run and timings can
    // be compared.
    for (int r = 0; r < 200; ++r) {
        Rocket rocket{"Rocket " + std::to_string(r), r, {}};
        for (int p = 0; p < 150; ++p)
            rocket.parts.push_back({"FuelTank",
                                    {p * 0.37 + r, p * 1.1234567, -r * 0.001},
                                    Vector3(0, p * 2.4f, 90),
                                    0.05 * p,
                                    288.15f + p,
                                    {p * 0.9, p * 1.1}});
        world.rockets.push_back(std::move(rocket));
    }
    return world;
}
const std::string& WorldText() {
    // Serialized at the first call and kept, so later calls only hand out a reference.
    static const std::string text = JsonWrapper::Serialize(LargeWorld(), false);
    return text;
}
// As somebody would write it who has nothing but the library
nlohmann::json DocumentOf(const World& world) {
    // Made an array explicitly: a default json is null and would be written as such if nothing
    // were added.
    nlohmann::json rockets = nlohmann::json::array();
    for (const Rocket& rocket : world.rockets) {
        nlohmann::json parts = nlohmann::json::array();
        for (const Part& part : rocket.parts)
            parts.push_back({{"name", part.name},
                             {"place", {{"x", part.place.x}, {"y", part.place.y}, {"z", part.place.z}}},
                             {"rotation", {{"x", part.rotation.x}, {"y", part.rotation.y}, {"z", part.rotation.z}}},
                             {"mass", part.mass},
                             {"temperature", part.temperature},
                             {"tanks", part.tanks}});
        // Moves the parts, as a copy of all 150 for each rocket would be timed too.
        rockets.push_back({{"name", rocket.name}, {"id", rocket.id}, {"parts", std::move(parts)}});
    }
    return {{"rockets", std::move(rockets)}};
}
// Counts the wrapper's text for the bare library too, so that the rates of both rest on the same
// number of bytes.
void CountBytes(benchmark::State& state) { state.SetBytesProcessed(state.iterations() * WorldText().size()); }

void core_write_world(benchmark::State& state) {
    // Built before the loop and so not timed. DoNotOptimize keeps the compiler from dropping a
    // result that nobody uses.
    const World world = LargeWorld();
    for (auto _ : state) benchmark::DoNotOptimize(JsonWrapper::Serialize(world, false));
    CountBytes(state);
}
void core_write_world_with_the_bare_library(benchmark::State& state) {
    const World world = LargeWorld();
    // The time covers building the document as well as writing it out.
    for (auto _ : state) benchmark::DoNotOptimize(DocumentOf(world).dump());
    CountBytes(state);
}
void core_read_world(benchmark::State& state) {
    const FilePath file((Files::Storage() / "bench-world.json").string());
    file.WriteText(WorldText());
    // Each turn reads the file and fills a World.
    for (auto _ : state) benchmark::DoNotOptimize(JsonWrapper::TryLoad<World>(file));
    file.DeleteFile();
    CountBytes(state);
}
void core_read_world_with_the_bare_library(benchmark::State& state) {
    // Parses from memory and ends at the library's own document, with neither a file nor a World;
    // keep that in mind when comparing it with core_read_world.
    for (auto _ : state) benchmark::DoNotOptimize(nlohmann::json::parse(WorldText()));
    CountBytes(state);
}
void core_save_world_to_disk(benchmark::State& state) {
    const FilePath file((Files::Storage() / "bench-world.json").string());
    // Overwrites the same file in each turn, with text that is not serialized anew.
    for (auto _ : state) file.WriteText(WorldText());
    file.DeleteFile();
    CountBytes(state);
}
}
BENCHMARK(core_write_world)->Unit(benchmark::kMillisecond);
BENCHMARK(core_write_world_with_the_bare_library)->Unit(benchmark::kMillisecond);
BENCHMARK(core_read_world)->Unit(benchmark::kMillisecond);
BENCHMARK(core_read_world_with_the_bare_library)->Unit(benchmark::kMillisecond);
BENCHMARK(core_save_world_to_disk)->Unit(benchmark::kMillisecond);
