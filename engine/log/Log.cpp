/*
 * Makes a line of each message, prints it to stderr if wanted and hands it to the listeners, on
 * the caller's thread. Errors and exceptions take their stack trace before that. One lock guards
 * the listeners and the counter that numbers them.
 */
#include "engine/log/Log.h"

#include <cstdio>
#include <map>
#include <mutex>

#include <execinfo.h>

namespace {
std::mutex lock;
std::map<int, std::function<void(const LogLine&)>> listeners;
int lastNumber = 0;

std::string StackTrace() {
    void* frames[32];
    const int count = backtrace(frames, 32);
    char** names = backtrace_symbols(frames, count);
    std::string trace;
    // No more than 30 callers are listed, as 32 frames are asked for. Without names the trace
    // stays empty.
    for (int i = 2; names && i < count; ++i) trace += std::string(names[i]) + "\n";  // without the log's own frames
    std::free(names);
    return trace;
}
}

void Log::Info(const std::string& text) { Write({text, LogLevel::Info, ""}); }
void Log::Warning(const std::string& text) { Write({text, LogLevel::Warning, ""}); }
void Log::Error(const std::string& text) { Write({text, LogLevel::Error, StackTrace()}); }
void Log::Exception(const std::exception& error, const std::string& where) {
    Write({where.empty() ? error.what() : where + ": " + error.what(), LogLevel::Exception, StackTrace()});
}

int Log::Listen(std::function<void(const LogLine&)> listener) {
    const std::lock_guard guard(lock);
    // Numbers begin at 1 and are not given out again after StopListening.
    listeners[++lastNumber] = std::move(listener);
    return lastNumber;
}

void Log::StopListening(int number) {
    const std::lock_guard guard(lock);
    listeners.erase(number);
}

void Log::Write(LogLine line) {
    if (toConsole) {
        // In the order of LogLevel, whose values are the indexes.
        static constexpr const char* names[] = {"", "warning: ", "error: ", "error: "};
        std::fprintf(stderr, "%s%s\n", names[int(line.level)], line.text.c_str());
    }
    std::map<int, std::function<void(const LogLine&)>> called;
    {
        const std::lock_guard guard(lock);
        // Listeners are called from a copy, outside the lock, so that they may themselves log,
        // listen or stop listening without a deadlock. One that is removed meanwhile can still get
        // this line.
        called = listeners;
    }
    for (const auto& [number, listener] : called) listener(line);
}
