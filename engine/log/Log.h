// What the game has to say to its makers. Any thread may write.
#pragma once

#include <functional>
#include <string>

enum class LogLevel { Info, Warning, Error, Exception };

struct LogLine {
    std::string text;
    LogLevel level;
    std::string stackTrace;  // of errors and exceptions
};

class Log {
public:
    static void Info(const std::string& text);
    static void Warning(const std::string& text);
    static void Error(const std::string& text);
    static void Exception(const std::exception& error, const std::string& where = "");

    // Called for every line, on the thread that wrote it. Returns a number for StopListening.
    static int Listen(std::function<void(const LogLine&)> listener);
    static void StopListening(int number);
    static inline bool toConsole = true;

private:
    static void Write(LogLine line);
};
