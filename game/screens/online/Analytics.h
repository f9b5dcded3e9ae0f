// Tells the server that something happened, if the player lets himself be counted (see Online.h).
#pragma once

#include <string>
#include <utility>
#include <variant>
#include <vector>

class Analytics {
public:
    using Value = std::variant<std::string, float, int, bool>;
    using Parameters = std::vector<std::pair<std::string, Value>>;  // a name that comes twice throws

    static void LogEvent(const std::string& name, const Parameters& parameters = {});
    // The server takes all events in this form, so this sends it once as well.
    static void LogEventAndPost(const std::string& name, const Parameters& parameters) { LogEvent(name, parameters); }
    static void SetUserProperty(const std::string& name, const std::string& value);  // goes along with later events
};

// What the game tells of its news
class NotificationAnalytics {
public:
    static void LogAsked(bool allowed);
    static void LogAllowed(const std::string& source, bool success);
    static void LogSubscribeToVersion(int nextTopic, int lastTopic, bool success);
    static void LogSubscribeToExtra(bool success);
    static void LogReceived(int type, int id);
    static void LogPopupShown(const std::string& type, int id, bool pushNotif);
    static void LogPopupAction(const std::string& action, int id, bool pushNotif);
    static void LogCustom(const std::string& name, const Analytics::Parameters& parameters) {
        Analytics::LogEvent(name, parameters);
    }
};
