/*
 * Bakes a folder of content into another. For each file, the first step that claims it decides the
 * name of the result; fresh results are left alone, the others go through Run, which asks the
 * cache first if the step has inputs. A failure becomes a complaint and the remaining files go on.
 * At the end, results that the new record lacks are removed and the record is written.
 */
#include "engine/baking/Baker.h"

#include "engine/baking/BakeCache.h"
#include "engine/baking/BakeRecord.h"
#include "engine/files/Files.h"

namespace fs = std::filesystem;

namespace {
const BakeStep copying{
    "", "", "", [](BakeJob& job) { fs::copy_file(job.source, job.result, fs::copy_options::overwrite_existing); }};

bool Claims(const BakeStep& step, const fs::path& file) {
    const std::string path = file.generic_string();
    // With folder "icons" and ending ".svg" this takes "icons/a.svg" and "icons.svg", but not
    // "icons2/a.svg".
    const bool inFolder =
        step.folder.empty() || path.starts_with(step.folder + "/") || path == step.folder + step.ending;
    return inFolder && file.extension() == step.ending;
}

const BakeStep& StepFor(const fs::path& file, const std::vector<BakeStep>& steps) {
    // The first match wins, so a step for one folder must stand before a general one for the same
    // ending.
    for (const BakeStep& step : steps)
        if (Claims(step, file)) return step;
    return copying;
}

fs::path ResultOf(fs::path file, const BakeStep& step) {
    // Copied files are told by the address of the step, as its empty "becomes" would otherwise
    // strip their ending. For other steps an empty one does just that: "maps/a.txt" becomes the
    // folder "maps/a".
    return &step == &copying ? file : file.replace_extension(step.becomes);
}

std::vector<fs::path> FilesBelow(const fs::path& folder) {
    std::vector<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file()) files.push_back(fs::relative(entry.path(), folder));
    // The order in which a folder is listed isn't fixed; sorted, files and complaints come in the
    // same order each run.
    std::sort(files.begin(), files.end());
    return files;
}

void Run(const BakeStep& step, BakeJob& job) {
    fs::remove_all(job.result);  // it may be shared with others: never written over
    fs::create_directories(job.result.parent_path());
    if (!step.inputs) return step.bake(job);
    // The key holds all that shapes the result, so a new version misses the old entry. Calling
    // inputs here also fills alsoReads before Take, so the record knows those files even when
    // nothing is baked.
    const BakeCache cache(step.folder + step.ending + std::to_string(step.version) + job.source.stem().string() + "\n" +
                          Files::ReadText(job.source) + step.inputs(job));
    if (cache.Take(job.result)) return;
    if (step.becomes.empty()) fs::create_directories(job.result);
    step.bake(job);
    cache.Keep(job.result);
}

// A complaint without the file's name is no help.
std::string Complaint(const fs::path& source, const std::exception& problem) {
    const std::string text = problem.what();
    if (text.find(source.filename().string()) != std::string::npos) return text;
    return source.string() + ": " + text;
}
}

std::vector<std::string> Bake(const fs::path& from, const fs::path& to, const std::vector<BakeStep>& steps) {
    fs::create_directories(to);
    std::vector<std::string> complaints;
    const BakeRecord before = BakeRecord::Read(to);
    BakeRecord now;
    for (const fs::path& file : FilesBelow(from)) {
        const BakeStep& step = StepFor(file, steps);
        const fs::path result = ResultOf(file, step);
        BakeJob job{from / file, to / result};
        if (before.IsFresh(result, job, step.version)) {
            now.Keep(before, result);
            continue;
        }
        try {
            Run(step, job);
            now.Add(result, job, step.version);
        } catch (const std::exception& problem) {
            // A half-written result must not stay. As it isn't added to the record either, the
            // file is tried again next time.
            fs::remove_all(job.result);
            complaints.push_back(Complaint(job.source, problem));
        }
    }
    for (const fs::path& result : before.Results())
        if (!now.Has(result)) fs::remove_all(to / result);
    now.Write(to);
    return complaints;
}
