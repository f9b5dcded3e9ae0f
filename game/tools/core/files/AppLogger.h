// Keeps what the log says in a file of this run, on a thread of its own: nobody who logs waits for the disk.
//
//   [Warning] 14:03:07
//   Low fuel
//
#pragma once

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "game/tools/core/files/FilePath.h"

struct LogLine;

class AppLogger {
public:
    // From now to the end of the program. Without a place to write, the game goes on.
    static void SubscribeToLog();
    static std::string FormatEntry(const LogLine& line);

    explicit AppLogger(FilePath logFile);
    ~AppLogger() { Finish(); }

    // Any thread. While 500 wait already, the line is dropped, and the file says so once.
    void OnLogMessage(const LogLine& line);

private:
    void Finish();  // writes what is still waiting
    void WriteLoop();

    const FilePath logFile;
    int subscription = 0;
    std::mutex entryLock;
    std::condition_variable changed;
    std::deque<std::string> queue;
    bool dropNoticeWritten = false, ending = false;
    std::thread writer;
};
