#include "engine/baking/InterfaceSteps.h"

#include <stdexcept>

#include "engine/files/Files.h"

void BakeIcon(BakeJob& job) { RunTool({"rsvg-convert", "--zoom", "10", "--output", job.result, job.source}); }

void BakeFont(BakeJob& job) {
    const std::string text = Files::ReadText(job.source);
    const std::filesystem::path file = text.substr(0, text.find_first_of("\r\n"));
    if (!std::filesystem::exists(file)) throw std::runtime_error("there is no " + file.string());
    std::filesystem::copy_file(file, job.result, std::filesystem::copy_options::overwrite_existing);
    job.alsoReads.push_back(file);
}
