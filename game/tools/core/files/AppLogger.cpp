/*
 * Listens to the log, formats each line on the thread that logged it and queues the text under a
 * lock. A writer thread takes batches from the queue and appends them to the file. At the
 * program's exit the listening ends first, then the writer empties the queue and is joined.
 */
#include "game/tools/core/files/AppLogger.h"

#include <ctime>
#include <fstream>
#include <utility>

#include "engine/log/Log.h"
#include "game/tools/core/files/StorageRoots.h"

namespace {
constexpr std::size_t mostWaiting = 500, mostInOneWrite = 20;

std::string LocalTime(const char* format) {
    const std::time_t now = std::time(nullptr);
    std::tm parts;
    char text[32];
    // strftime returns the length it wrote, which becomes the string's length. localtime_r fills
    // our own struct, since several threads may format at once.
    return std::string(text, std::strftime(text, sizeof text, format, localtime_r(&now, &parts)));
}
}

void AppLogger::SubscribeToLog() {
    static AppLogger* logger = nullptr;  // never destroyed: other threads may log to the very end
    try {
        const FolderPath logs = StorageRoots::GetPlatformRoot().GetFolder("Logs").CreateFolder();
        logger = new AppLogger(logs.GetFile(LocalTime("%Y-%m-%d_%H-%M") + ".txt"));
        std::atexit([] { logger->Finish(); });
    } catch (const std::exception& error) { Log::Exception(error, "There will be no log file"); }
}

std::string AppLogger::FormatEntry(const LogLine& line) {
    static constexpr const char* levels[] = {"Log", "Warning", "Error", "Exception"};
    std::string entry = "[" + std::string(levels[int(line.level)]) + "] " + LocalTime("%H:%M:%S") + "\n";
    entry += line.text + "\n" + line.stackTrace;
    if (!entry.ends_with('\n')) entry += '\n';
    return entry + '\n';
}

// The thread starts here, so `writer` has to stay the last member: the lock, the queue and the
// flags must exist before WriteLoop uses them.
AppLogger::AppLogger(FilePath logFile) : logFile(std::move(logFile)), writer([this] { WriteLoop(); }) {
    subscription = Log::Listen([this](const LogLine& line) { OnLogMessage(line); });
}

void AppLogger::Finish() {
    Log::StopListening(subscription);
    {
        const std::lock_guard guard(entryLock);
        // Set under the lock, or the writer could miss it between testing its condition and
        // falling asleep.
        ending = true;
    }
    changed.notify_one();
    writer.join();
}

void AppLogger::OnLogMessage(const LogLine& line) {
    std::string entry = FormatEntry(line);
    const std::lock_guard guard(entryLock);
    // The notice itself goes in beyond the limit, as entry 501. Its flag is never cleared, so
    // later overflows are silent.
    if (queue.size() < mostWaiting) queue.push_back(std::move(entry));
    else if (!std::exchange(dropNoticeWritten, true))
        queue.push_back(FormatEntry({"[System] - AppLogger queue is full. Dropping logs.", LogLevel::Exception, ""}));
    changed.notify_one();
}

void AppLogger::WriteLoop() {
    std::unique_lock guard(entryLock);
    while (true) {
        changed.wait(guard, [&] { return ending || !queue.empty(); });
        // Awake with an empty queue means that the end has come. Entries still waiting are written
        // before that.
        if (queue.empty()) return;
        std::string batch;
        for (std::size_t taken = 0; taken < mostInOneWrite && !queue.empty(); ++taken, queue.pop_front())
            batch += queue.front();
        // Unlocked during the disk access, so that logging threads can go on queuing.
        guard.unlock();
        std::ofstream(logFile.ToPathString(), std::ios::app) << batch;  // a full disk costs these lines only
        guard.lock();
    }
}
