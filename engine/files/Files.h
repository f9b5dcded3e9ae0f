// Where things are on disk, and reading them. Writing what must not be lost goes through SafeWriter.
#pragma once

#include <filesystem>
#include <string>

class Files {
public:
    // Throws with the path and the reason.
    static std::string ReadText(const std::filesystem::path& file);

    // Baked content beside the program, wherever it was started from. Read only.
    static const std::filesystem::path& Content();
    // The player's own storage folder: saves, settings, logs. Its name never changes.
    static const std::filesystem::path& Storage();
    static std::filesystem::path Pending();  // in it: files on their way to their place

    static void UseContent(std::filesystem::path folder);
    static void UseStorage(std::filesystem::path folder);
};
