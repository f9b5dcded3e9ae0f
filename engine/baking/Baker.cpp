#include "engine/baking/Baker.h"

#include <fstream>

#include "engine/baking/BakeRecord.h"

namespace fs = std::filesystem;

namespace {
const BakeStep copying{
    "", "", "", [](BakeJob& job) { fs::copy_file(job.source, job.result, fs::copy_options::overwrite_existing); }};

bool Claims(const BakeStep& step, const fs::path& file) {
    const bool inFolder = step.folder.empty() || file.generic_string().starts_with(step.folder + "/");
    return inFolder && file.extension() == step.ending;
}

const BakeStep& StepFor(const fs::path& file, const std::vector<BakeStep>& steps) {
    for (const BakeStep& step : steps)
        if (Claims(step, file)) return step;
    return copying;
}

fs::path ResultOf(fs::path file, const BakeStep& step) {
    return &step == &copying ? file : file.replace_extension(step.becomes);
}

std::vector<fs::path> FilesBelow(const fs::path& folder) {
    std::vector<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file()) files.push_back(fs::relative(entry.path(), folder));
    std::sort(files.begin(), files.end());
    return files;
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
            fs::create_directories(job.result.parent_path());
            step.bake(job);
            now.Add(result, job, step.version);
        } catch (const std::exception& problem) {
            fs::remove(job.result);
            complaints.push_back(Complaint(job.source, problem));
        }
    }
    for (const fs::path& result : before.Results())
        if (!now.Has(result)) fs::remove(to / result);
    now.Write(to);
    return complaints;
}
