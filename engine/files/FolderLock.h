// Keeps a folder for one program at a time. The lock goes with the program, also when that is killed.
#pragma once

#include <filesystem>

class FolderLock {
public:
    explicit FolderLock(const std::filesystem::path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;

    bool IsTaken() const { return taken; }         // another program has it
    bool CanWrite() const { return handle >= 0; }  // else it is nobody's

private:
    int handle = -1;
    bool taken = false;
};
