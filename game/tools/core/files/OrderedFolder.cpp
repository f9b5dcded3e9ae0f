/*
 * Merges the stored order of names with the names found on disk, then edits that list by the names
 * the player sees. The public constructors reduce a listing to plain names and hand them to the
 * private one, which builds `order`. Inserting, moving, renaming and removing go through the shown
 * name, change `order` and write it out again with Save. Nothing here moves, renames or deletes
 * the entries themselves, and building the object doesn't write the list.
 */
#include "game/tools/core/files/OrderedFolder.h"

#include <algorithm>
#include <filesystem>
#include <map>

#include "game/tools/core/ListUtility.h"
#include "game/tools/core/files/FileNameRules.h"
#include "game/tools/core/files/JsonWrapper.h"

namespace {
constexpr const char* orderFile = "display_order.json";

std::vector<std::string> Names(const std::vector<FolderPath>& folders) {
    std::vector<std::string> names;
    for (const FolderPath& folder : folders) names.push_back(folder.GetFolderName());
    return names;
}
std::vector<std::string> Names(const std::vector<FilePath>& files) {
    std::vector<std::string> names;
    // The order file lies among the files it orders, so it must be left out or it would show up as
    // an entry.
    for (const FilePath& file : files)
        if (file.GetFileName() != orderFile) names.push_back(file.GetFileName());
    return names;
}
bool Contains(const std::vector<std::string>& names, const std::string& name) {
    return std::find(names.begin(), names.end(), name) != names.end();
}
}

OrderedFolder::OrderedFolder(FolderPath folder, const std::vector<FolderPath>& entries)
    : OrderedFolder(std::move(folder), Names(entries), true) {}
OrderedFolder::OrderedFolder(FolderPath folder, const std::vector<FilePath>& entries)
    : OrderedFolder(std::move(folder), Names(entries), false) {}

// Stored names come first, minus those gone from disk and repeats; the rest go on top by age. With
// b, a, b, x stored and a, b, c, d present, c older than d, `order` starts as b, a and ends as d,
// c, b, a.
OrderedFolder::OrderedFolder(FolderPath inFolder, std::vector<std::string> present, bool entriesAreFolders)
    : folder(std::move(inFolder)), entriesAreFolders(entriesAreFolders) {
    const auto stored = JsonWrapper::TryLoad<std::vector<std::string>>(folder.GetFile(orderFile));
    for (const std::string& name : stored.value_or(std::vector<std::string>()))
        if (Contains(present, name) && !Contains(order, name)) order.push_back(name);
    std::erase_if(present, [&](const std::string& name) { return Contains(order, name); });
    std::multimap<std::filesystem::file_time_type, std::string> byAge;
    for (std::string& name : present) {
        // An entry that vanished since the listing doesn't throw. Its time is then the smallest
        // there is, which puts it below the other new ones.
        std::error_code gone;
        const auto time = std::filesystem::last_write_time(folder.GetNormalizedPath() + "/" + name, gone);
        byAge.emplace(time, std::move(name));
    }
    // Runs from oldest to newest, and each goes to the front, so the newest ends on top.
    for (auto& [time, name] : byAge) order.insert(order.begin(), std::move(name));
}

std::string OrderedFolder::ShownName(const std::string& stored) const {
    // A folder's name is shown whole, since a dot in it doesn't start an extension: "v1.2" must
    // not become "v1".
    return entriesAreFolders ? stored : folder.GetFile(stored).GetNameWithoutExtension();
}
std::vector<std::string>::iterator OrderedFolder::Find(const std::string& name) {
    return std::find_if(order.begin(), order.end(), [&](const auto& stored) { return ShownName(stored) == name; });
}

std::vector<std::string> OrderedFolder::GetEntries() const {
    std::vector<std::string> shown;
    for (const std::string& stored : order) shown.push_back(ShownName(stored));
    return shown;
}
std::string OrderedFolder::GetUniqueEntryName(const std::string& name) const {
    // Cleaning comes first, so that the name is compared in the form it will have on disk.
    return FileNameRules::MakeUnique(FilePath::MakeSafeFileName(name), GetEntries());
}

// An entry already listed is taken out before it is put back, so `index` counts places in the list
// without it: in a, b, c, moving a to 2 gives b, c, a.
void OrderedFolder::InsertEntry(const std::string& name, int index) {
    std::string stored = entriesAreFolders ? name : name + ".json";
    if (const auto found = Find(name); found != order.end()) {
        stored = *found;
        order.erase(found);
    }
    InsertClamped(order, index, stored);  // files may have gone since the list was shown
    Save();
}
void OrderedFolder::MoveEntry(const std::string& name, int index) {
    // Without this test, InsertEntry would add an unknown name as a new entry.
    if (Find(name) != order.end()) InsertEntry(name, index);
}
void OrderedFolder::RenameEntry(const std::string& oldName, const std::string& newName) {
    // The shown name is the start of the stored one, so what follows it is the extension: "a.json"
    // renamed from "a" to "b" keeps ".json". The place in the list stays the same.
    const auto found = Find(oldName);
    if (found == order.end()) return;
    *found = newName + found->substr(oldName.size());  // keeps the extension
    Save();
}
void OrderedFolder::RemoveEntry(const std::string& name) {
    std::erase_if(order, [&](const auto& stored) { return ShownName(stored) == name; });
    Save();
}
void OrderedFolder::Save() const { JsonWrapper::Save(folder.GetFile(orderFile), order, false); }
