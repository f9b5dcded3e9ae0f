// Files that must not be lost. Each is written whole to a temporary file, then renamed over the old one:
// after a crash there is the old or the new file, never half of one.
// What concerns one path, or a folder around it, happens in the order asked for, from whatever thread.
#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

class SafeWriter {
public:
    using Path = std::filesystem::path;

    // On disk when it returns. Makes missing folders. Throws with the path and the reason.
    static void Write(const Path& file, std::string_view text);
    // In the background: `makeText` runs there too. An error is logged, and stands in Trouble() until a later write of
    // the same file works: "No space left on device". None: all is on disk, or on its way.
    static void WriteLater(const Path& file, std::function<std::string()> makeText);
    static std::optional<std::string> Trouble();

    // Files or folders with all they hold
    static void Move(const Path& from, const Path& to);
    static void Delete(const Path& path);

    // Until everything asked for so far at this path, in it or around it has happened. Readers call this first.
    static void WaitFor(const Path& path);
    static void Finish() { WaitFor("/"); }  // for the program's end
};
