/*
 * Turns text into absolute paths with forward slashes, and looks up, lists, reads and changes what
 * lies there. Questions about the disk go through TypeOf or Entries, which call
 * SafeWriter::WaitFor before they look. Writes, moves and deletes are handed to SafeWriter. A
 * place that can't be examined throws instead of counting as missing, so callers don't mistake a
 * failure for an empty spot.
 */
#include <algorithm>
#include <filesystem>

#include "engine/files/Files.h"
#include "engine/files/SafeWriter.h"
#include "game/tools/core/files/FolderPath.h"

namespace fs = std::filesystem;

namespace {
[[noreturn]] void Refuse(const fs::path& folder, const std::error_code& why) {
    throw std::runtime_error("The folder " + folder.string() + " can't be read: " + why.message());
}

// A missing path is a normal answer, `not_found`. The type is `none` when the lookup failed for
// another reason, and that is refused.
fs::file_type TypeOf(const std::string& path) {
    SafeWriter::WaitFor(path);
    std::error_code problem;
    const fs::file_type type = fs::status(path, problem).type();
    if (type == fs::file_type::none) Refuse(fs::path(path).parent_path(), problem);
    return type;
}

// Lists one level, either the folders or everything else. A folder that is missing or can't be
// opened throws; it doesn't give an empty list.
std::vector<fs::path> Entries(const std::string& folder, bool folders) {
    SafeWriter::WaitFor(folder);
    std::error_code problem;
    const fs::directory_iterator entries(folder, problem);
    if (problem) Refuse(folder, problem);
    std::vector<fs::path> found;
    for (const auto& entry : entries)
        if (entry.is_directory(problem) == folders) found.push_back(entry.path());
    // The system gives entries in no fixed order; sorting makes listings repeatable.
    std::sort(found.begin(), found.end());
    return found;
}
}

// Relative text starts from the working directory, and "." and ".." are worked out by text alone,
// without asking the disk: "/data/a\..\b" becomes "/data/b". A slash at the end survives this,
// which is why GetNormalizedPath cuts it off.
void BasePath::SetPath(std::string_view text) {
    std::string slashes(text);
    std::replace(slashes.begin(), slashes.end(), '\\', '/');
    path = fs::absolute(slashes).lexically_normal();
}
std::string BasePath::GetNormalizedPath() const { return path.ends_with('/') ? path.substr(0, path.size() - 1) : path; }
FolderPath BasePath::GetParentFolder() const { return FolderPath(Joined("..")); }
// With a slash at the end, `filename` would be empty, hence the normalised path.
std::string BasePath::LastName() const { return fs::path(GetNormalizedPath()).filename(); }
std::string BasePath::Joined(std::string_view relative) const {
    return GetNormalizedPath() + "/" + std::string(relative);
}

// Cuts at the last dot: "world.v2.json" gives "world.v2". Without a dot, `rfind` gives `npos` and
// the whole name stays.
std::string FilePath::GetNameWithoutExtension() const {
    const std::string name = GetFileName();
    return name.substr(0, name.rfind('.'));
}
std::string FilePath::GetExtension() const {
    const std::string name = GetFileName();
    const auto dot = name.rfind('.');
    // The test is needed because `npos + 1` wraps to 0, which would return the whole name as its
    // extension.
    return dot == std::string::npos ? "" : name.substr(dot + 1);
}

bool FilePath::FileExists() const {
    const fs::file_type type = TypeOf(ToPathString());
    return type != fs::file_type::not_found && type != fs::file_type::directory;
}
std::string FilePath::ReadText() const {
    if (!FileExists()) throw std::runtime_error("File " + GetNormalizedPath() + " does not exist!");
    return Files::ReadText(ToPathString());
}
void FilePath::WriteText(std::string_view text) const { SafeWriter::Write(ToPathString(), text); }
void FilePath::MoveTo(const FilePath& target) const {
    if (GetNormalizedPath() != target.GetNormalizedPath()) SafeWriter::Move(ToPathString(), target.ToPathString());
}
void FilePath::DeleteFile() const {
    if (FileExists()) SafeWriter::Delete(ToPathString());
}
// The backslash too: a name typed on one system may travel to another, and paths here read it as "/".
std::string FilePath::MakeSafeFileName(std::string name) {
    // Replaced one for one, so different names can become equal: "a/b" and "a_b" both end as
    // "a_b". Make a name unique after this step, not before. A zero character would end the path
    // early in system calls.
    std::replace_if(
        name.begin(), name.end(), [](char c) { return c == '/' || c == '\\' || c == '\0'; }, '_');
    return name;
}

bool FolderPath::FolderExists() const { return TypeOf(ToPathString()) == fs::file_type::directory; }
const FolderPath& FolderPath::CreateFolder() const {
    if (!FolderExists()) fs::create_directories(GetNormalizedPath());
    return *this;
}
// The same path has to be let through first, or the folder would be refused as its own obstacle.
void FolderPath::MoveTo(const FolderPath& target) const {
    if (GetNormalizedPath() == target.GetNormalizedPath()) return;
    if (target.FolderExists()) throw std::runtime_error(target.GetNormalizedPath() + " exists already");
    SafeWriter::Move(GetNormalizedPath(), target.GetNormalizedPath());
}
void FolderPath::Rename(const std::string& newName) const { MoveTo(GetParentFolder().GetFolder(newName)); }
void FolderPath::DeleteFolder() const {
    if (FolderExists()) SafeWriter::Delete(ToPathString());
}

std::vector<FolderPath> FolderPath::GetFolders() const {
    std::vector<FolderPath> folders;
    for (const fs::path& folder : Entries(ToPathString(), true)) folders.emplace_back(folder.string());
    return folders;
}
// The folder's own files come first, then those of its subfolders, one subfolder after the other
// in sorted order.
std::vector<FilePath> FolderPath::GetFiles(bool recursive) const {
    std::vector<FilePath> files;
    for (const fs::path& file : Entries(ToPathString(), false)) files.emplace_back(file.string());
    if (recursive)
        for (const FolderPath& folder : GetFolders())
            for (const FilePath& file : folder.GetFiles(true)) files.push_back(file);
    return files;
}
