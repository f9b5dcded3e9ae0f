// From what the player typed to a name that is safe on disk and new in its folder.
#pragma once

#include <string>
#include <vector>

class FilePath;
class FolderPath;

class FileNameRules {
public:
    static bool IsValidName(const std::string& name);  // holds a letter or digit, of any script
    static std::string GetValidName(const std::string& wanted, const std::string& fallback);

    // "Rocket", "Rocket 1", "Rocket 2": whatever differs only in capitals counts as the same
    static std::string MakeUnique(const std::string& name, const std::vector<std::string>& existingNames);
    static std::string GetUniqueNameInFolder(const std::string& name, const FolderPath& folder);
    // Beside a broken file: "WorldState broken.json". Who knows how to mend it finds it there, whatever is saved next.
    static FilePath PlaceForBroken(const FilePath& file);
};
