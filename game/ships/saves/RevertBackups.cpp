#include "game/ships/saves/RevertBackups.h"

#include <charconv>
#include <filesystem>

#include "engine/files/SafeWriter.h"
#include "engine/log/Log.h"
#include "game/ships/saves/GameSave.h"
#include "game/ships/saves/WorldSession.h"
#include "game/tools/core/files/JsonWrapper.h"

namespace {
constexpr int mostBackups = 15;

// All that has to be known of a save to tell which way back it is.
struct Way {
    std::int64_t wayBack = 0;
    FIELDS(Way, wayBack)
};

FolderPath Stack() { return WorldSession::main->reference->GetRevertStackFolder(); }
FilePath Pointer() { return Stack().GetFile("RevertPointer.txt"); }
}

int RevertBackups::ReadPointer() {
    if (!Pointer().FileExists()) return 0;
    const std::string text = Pointer().ReadText();
    int number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

FilePath RevertBackups::GetBackupPath(int number) {
    return Stack().GetFile("Backup_" + std::to_string(number) + ".json");
}

void RevertBackups::SaveBackup(std::shared_ptr<const GameSave> save) {
    const int number = ReadPointer() + 1;
    const FilePath file = GetBackupPath(number);
    JsonWrapper::SaveAsync(file, std::move(save), false);
    // Background writes happen in order. The pointer never names a backup that didn't get to the disk.
    SafeWriter::WriteLater(Pointer().ToPathString(), [number, path = file.ToPathString()] {
        if (!std::filesystem::exists(path)) throw std::runtime_error("there is no " + path);
        return std::to_string(number);
    });
    GetBackupPath(number - mostBackups).DeleteFile();
}

bool RevertBackups::CanRevert(int steps) {
    return WorldSession::main && WorldSession::main->reference && GetBackupPath(ReadPointer() - steps).FileExists();
}

std::unique_ptr<GameSave> RevertBackups::TryLoadBackup(int steps) {
    auto save = JsonWrapper::TryLoad<GameSave>(GetBackupPath(ReadPointer() - steps));
    return save ? std::make_unique<GameSave>(std::move(*save)) : nullptr;
}

std::unique_ptr<GameSave> RevertBackups::TryLoadNewest() {
    for (int steps = 0; steps < mostBackups; ++steps)
        if (auto save = CanRevert(steps) ? TryLoadBackup(steps) : nullptr) return save;
    return nullptr;
}

void RevertBackups::DropNewer(int steps) {
    const int newest = ReadPointer(), now = newest - steps;
    Pointer().WriteText(std::to_string(now));
    for (int number = now + 1; number <= newest; ++number) GetBackupPath(number).DeleteFile();
}

// Other tries share their times with the flight that was saved, so times don't tell which of them lead to it.
void RevertBackups::KeepOnlyThoseTo(const GameSave& save) {
    for (int steps = 0; save.wayBack != 0 && CanRevert(steps); ++steps) {
        const auto way = JsonWrapper::TryLoad<Way>(GetBackupPath(ReadPointer() - steps));
        if (way && way->wayBack == save.wayBack) return DropNewer(steps);
    }
    ClearStack();
}

// The pointer first: without it, what might be left is never found.
void RevertBackups::ClearStack() {
    try {
        Pointer().DeleteFile();
        Stack().DeleteFolder();
    } catch (const std::exception& problem) { Log::Error(problem.what()); }
}
