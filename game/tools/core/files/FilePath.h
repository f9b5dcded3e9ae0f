// A file, there or not. Reading and asking wait for what is still being written; see engine/files/SafeWriter.h.
#pragma once

#include "game/tools/core/files/BasePath.h"

class FilePath : public BasePath {
public:
    explicit FilePath(std::string_view path) : BasePath(path) {}

    std::string GetFileName() const { return LastName(); }
    std::string GetNameWithoutExtension() const;
    std::string GetExtension() const;  // what follows the last dot; empty when there is none

    bool FileExists() const;
    std::string ReadText() const;  // throws when the file is missing
    void WriteText(std::string_view text) const;
    void MoveTo(const FilePath& target) const;  // replaces what is there
    void DeleteFile() const;                    // if there is one

    // The name with "_" for all that can't stand in a file name
    static std::string MakeSafeFileName(std::string name);
};
