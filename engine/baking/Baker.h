// Turns readable content into the folder that the program reads. Each kind of file has a step;
// files that no step claims are copied.
//
//   Bake(from, to, {
//       {"icons", ".svg", ".png", [](BakeJob& job) {
//           RunTool({"rsvg-convert", "-h", "96", "-o", job.result, job.source});
//       }},
//   });
//
// Only changed files are baked again, and results whose source is gone are removed.
#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

struct BakeJob {
    std::filesystem::path source;
    std::filesystem::path result;                    // a file, or a folder of them; where it goes exists
    std::vector<std::filesystem::path> alsoReads{};  // files besides the source whose change calls for baking again
};

struct BakeStep {
    // "icons": everything in and below content/icons, or the one file of that name; "" is everywhere
    std::string folder;
    std::string ending;  // ".svg"
    std::string becomes = ending;
    std::function<void(BakeJob&)> bake;  // throws with the place in the file and the reason: "line 3: ..."
    int version = 1;                     // raise it when the same source gives another result
    // For slow ones, whose results are shared by all checkouts: whatever counts besides the source's own text.
    // Also names the files it reads.
    std::function<std::string(BakeJob&)> inputs{};
};

// Bakes all it can. Returns the complaints, one line for each broken file.
std::vector<std::string> Bake(const std::filesystem::path& from, const std::filesystem::path& to,
                              const std::vector<BakeStep>& steps);

// Runs another program and waits. Throws with what it complained about when it fails.
void RunTool(const std::vector<std::string>& words);
