// A folder, there or not. Listing and asking wait for what is still being written; see engine/files/SafeWriter.h.
#pragma once

#include <vector>

#include "game/tools/core/files/FilePath.h"

class FolderPath : public BasePath {
public:
    explicit FolderPath(std::string_view path) : BasePath(path) {}

    std::string GetFolderName() const { return LastName(); }
    FolderPath GetFolder(std::string_view relative) const { return FolderPath(Joined(relative)); }
    FilePath GetFile(std::string_view relative) const { return FilePath(Joined(relative)); }
    FolderPath& AppendPath(std::string_view relative) { return SetPath(Joined(relative)), *this; }

    bool FolderExists() const;
    const FolderPath& CreateFolder() const;       // with its parents, where missing
    void MoveTo(const FolderPath& target) const;  // throws when something is there
    void Rename(const std::string& newName) const;
    void DeleteFolder() const;  // with all it holds, if there is one

    // In order of name; with `recursive`, then those of every sub-folder
    std::vector<FolderPath> GetFolders() const;
    std::vector<FilePath> GetFiles(bool recursive = false) const;
};
