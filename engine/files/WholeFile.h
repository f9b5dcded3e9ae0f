// Replaces a file in one go: after a crash there is the old or the new one, never half of one.
#pragma once

#include <filesystem>
#include <string_view>

// Makes missing folders. Throws with the path and the reason; then the old file is still there.
void WriteWholeFile(const std::filesystem::path& file, std::string_view text);
