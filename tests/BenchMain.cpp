/*
 * Runs the chosen benches in a temporary folder, then prints what they reached beside the aims set
 * for them. The reporter gathers runs as they come in and empties the storage after each report.
 * Finalize matches runs to aims by bench name. Missed aims are marked and counted in the output,
 * but main doesn't turn them into an exit code.
 */
#include <cmath>

#include <benchmark/benchmark.h>

#include <unistd.h>

#include "engine/files/Files.h"
#include "engine/files/SafeWriter.h"

namespace {
// The most that a figure should be. Without a figure it is a bench's time: a multiple of another bench's, or
// milliseconds.
struct Aim {
    std::string bench, figure;
    double most;
    std::string against;
};
// Without figure and `against`, the aim is in milliseconds: build_drag_step_at_500_parts may take
// 4. With `against` it is a ratio: a frame of 10000 components may take twice as long as the plain
// loop. Names must match the benches and their counters exactly, and one bench may have several
// aims, as Sky does.
const Aim aims[] = {
    {"scene_frame_of_10000_components", "", 2, "scene_plain_loop_of_10000_virtual_calls"},
    {"CanvasUnchanged", "allocations", 0},
    {"CanvasTopmostUnderAPoint", "", 0.1},
    {"frame by preset", "Low", 0.67},
    {"aero_drag_of_100_parts", "times a plain loop", 1.5},
    {"aero_step_of_10_floating_rockets", "times standing ones", 1.5},
    {"aero_frame_with_100_parts_in_the_fire", "times without fire", 1.25},
    {"astronauts_20_walkers_against_20_sliding_capsules", "ratio", 3},
    {"astronauts_1000_falls", "lost", 0},
    {"astronauts_frame_with_20_in_view", "times without", 1.25},
    {"astronautsPose", "times a single clip", 8},
    {"sound_frame_with_64_sounds", "times silence", 1.1},
    {"build_loading_500_parts", "", 1.5, "build_merely_creating_500_parts"},
    {"build_drag_step_at_500_parts", "", 4},
    {"build_autosave_of_500_parts", "", 4},
    {"effects_lift_off", "with smoke, times without", 1.25},
    {"effects_step_of_10000_particles", "times a loop that only moves them", 5},
    {"effects_cold_engines", "with flames, times without", 1.02},
    {"Sky", "air, clouds and tables / ball", 1},
    {"Sky", "tables / clear and copy", 0.5},
    {"SkyAmbientLight", "slowest / middle", 1.2},
    {"flight_paused", "times at rest", 0.4},
    {"flight_memory_growth", "MB_more", 1},
    {"map_memory_growth", "MB_more", 1},
    {"work_in_orbit", "2500x on the map, times at rest", 2},
    {"work_in_orbit", "map opened again, times at rest", 8},
    {"orbits: Kepler's equation", "", 0.33, "orbits: Kepler's equation, libnova"},
    {"gear_20_landers_on_legs_against_20_on_their_hulls", "times", 1.5},
    {"shapes/step with a fairing", "", 1.5, "shapes/step without a fairing"},
    {"shapes/rebuild a fairing of nine layers", "", 3, "shapes/fill arrays as large as a fairing of nine layers"},
    {"shapes/twelve icons", "", 250},
    {"saves: start to the title", "title, times the pad", 1},
    {"saves: autosave of 20 rockets with a way back", "least ms", 4},
    {"saves: opening 100 quicksaves", "times decoding", 1.25},
    {"terrain_baking_a_quad_against_a_clear_and_copy", "ratio", 1.5},
    {"terrain_blocking_load_against_its_bakes", "ratio", 1.5},
    {"terrain_share_of_the_main_thread", "ratio", 0.25},
    {"terrain_picture_against_the_plain_shader", "ratio", 1.5},
    {"terrain_height_against_its_lookups", "ratio", 2},
    {"terrain_piece_in_place_against_a_box", "ratio", 2},
    {"terrain_low_flight_against_a_high_one", "ratio", 1.3},
    {"terrain_meadow_against_bare_ground", "ratio", 1.2},
    {"world_step_of_20_standing_side_by_side", "", 10},
};

// Each bench begins with an empty folder; what all of them reached stands at the end, beside the aims.
class Figures : public benchmark::ConsoleReporter {
    // Kept until the end, since an aim may compare a bench with one that runs after it.
    std::vector<Run> all;

public:
    // Colours only on a terminal, so that output sent to a file holds no control codes.
    Figures() : ConsoleReporter(isatty(STDOUT_FILENO) ? OO_ColorTabular : OO_Tabular) {}
    void ReportRuns(const std::vector<Run>& runs) override {
        ConsoleReporter::ReportRuns(runs);
        all.insert(all.end(), runs.begin(), runs.end());
        SafeWriter::Delete(Files::Storage());
    }
    void Finalize() override {
        std::printf("\n%10s %7s\n", "reached", "aim");
        int missed = 0;
        for (const Aim& aim : aims)
            for (const Run& run : all) {
                // NAN stands for "nothing to compare": another bench, or one whose counterpart
                // didn't run. It has to be tested for, as any comparison with NAN is false and
                // would pass for an aim that was met.
                const double reached = run.run_name.function_name == aim.bench ? FigureOf(run, aim) : NAN;
                if (std::isnan(reached)) continue;
                // Reaching the aim exactly is enough, so an aim of 0, as for lost astronauts, can
                // be met.
                const bool isMissed = reached > aim.most;
                missed += isMissed;
                std::printf("%10.3g %7.3g  %s%s%s%s\n", reached, aim.most, run.benchmark_name().c_str(),
                            aim.figure.empty() ? "" : ": ", aim.figure.c_str(), isMissed ? "  MISSED" : "");
            }
        std::printf("%d missed\n", missed);
    }

private:
    static double MillisecondsOf(const Run& run) {
        // The time is per iteration and in the run's own unit; the multiplier says how many of
        // those make a second. 2500 microseconds / 1000000 * 1000 gives 2.5 ms.
        return run.GetAdjustedCPUTime() / benchmark::GetTimeUnitMultiplier(run.time_unit) * 1000;
    }
    double FigureOf(const Run& run, const Aim& aim) const {
        // A counter that the bench doesn't report makes `at` throw, so a misspelt figure can't go
        // unnoticed once its bench runs.
        if (!aim.figure.empty()) return run.counters.at(aim.figure);
        if (aim.against.empty()) return MillisecondsOf(run);
        // Both times are turned into milliseconds first, so benches that report in different units
        // still give a true ratio. The first run of that name counts.
        for (const Run& other : all)
            if (other.run_name.function_name == aim.against) return MillisecondsOf(run) / MillisecondsOf(other);
        return NAN;  // it wasn't asked for
    }
};
}

int main(int count, char** arguments) {
    benchmark::Initialize(&count, arguments);
    // The process id keeps apart benches that run at the same time.
    const auto storage = std::filesystem::temp_directory_path() / ("zarvo-bench-" + std::to_string(getpid()));
    Files::UseStorage(storage);  // benches never touch the player's own files
    Figures figures;
    benchmark::RunSpecifiedBenchmarks(&figures);
    SafeWriter::Delete(storage);
}
