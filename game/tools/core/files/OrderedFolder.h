// Keeps the order the player gave the entries of a folder: worlds, blueprints or quicksaves. Others stand above, the
// newest on top. Build one from a fresh listing at each refresh; only "display_order.json" in the folder outlives it.
#pragma once

#include "game/tools/core/files/FolderPath.h"

class OrderedFolder {
public:
    // All entries are folders, or all are files that end in ".json".
    OrderedFolder(FolderPath folder, const std::vector<FolderPath>& entries);
    OrderedFolder(FolderPath folder, const std::vector<FilePath>& entries);

    // As shown: files without their extension
    std::vector<std::string> GetEntries() const;
    std::string GetUniqueEntryName(const std::string& name) const;

    // By shown name; 0 is the top. All of them save the order.
    void InsertEntry(const std::string& name, int index);
    void MoveEntry(const std::string& name, int index);
    void RenameEntry(const std::string& oldName, const std::string& newName);
    void RemoveEntry(const std::string& name);
    void Save() const;

private:
    OrderedFolder(FolderPath folder, std::vector<std::string> present, bool entriesAreFolders);
    std::string ShownName(const std::string& stored) const;
    std::vector<std::string>::iterator Find(const std::string& name);

    FolderPath folder;
    bool entriesAreFolders;
    std::vector<std::string> order;  // names on disk, with extensions
};
