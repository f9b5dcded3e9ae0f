// The ways back in time: the last saves of the flight that is running, numbered. One is added every 15 s of the game,
// and the flight remembers it as GameSave::wayBack: so a quicksave tells which of them led to it.
//
//   Revert_Stack/  Backup_7.json  Backup_8.json ...  RevertPointer.txt: the newest one's number
#pragma once

#include <memory>

#include "game/tools/core/files/FilePath.h"

struct GameSave;

class RevertBackups {
public:
    static constexpr int halfAMinute = 2, threeMinutes = 12;  // steps back

    static void SaveBackup(std::shared_ptr<const GameSave> save);  // in the background
    static bool CanRevert(int steps);
    static std::unique_ptr<GameSave> TryLoadBackup(int steps);  // none: missing or unreadable
    static std::unique_ptr<GameSave> TryLoadNewest();           // that can be read
    static void DropNewer(int steps);                           // once the player has gone back so far
    static void KeepOnlyThoseTo(const GameSave& save);          // once he has loaded it
    static void ClearStack();

private:
    static int ReadPointer();
    static FilePath GetBackupPath(int number);
};
