/*
 * Turns a named event and its typed parameters into one flat form of text fields and posts it as a
 * background task. The event's own parameters go in first, then the user properties set so far,
 * then the name. The notification events further down only fix names and keys and pass through the
 * same LogEvent. The user properties are a plain map without a lock, so LogEvent and
 * SetUserProperty must not run at the same time on two threads.
 */
#include "game/screens/online/Analytics.h"

#include <map>
#include <set>
#include <stdexcept>

#include "engine/math/NumberText.h"
#include "game/screens/online/Online.h"

namespace {
std::map<std::string, std::string> userProperties;

// std::visit picks the overload by the type the value holds, so a bool becomes "True" and not "1".
struct AsText {
    std::string operator()(const std::string& text) const { return text; }
    std::string operator()(float number) const { return DecimalText(number, 9); }
    std::string operator()(int number) const { return std::to_string(number); }
    std::string operator()(bool yes) const { return yes ? "True" : "False"; }
};

// Takes the form by value: the coroutine keeps it alive while the request is under way, after
// LogEvent has returned.
Task<> Send(HttpForm form) { co_await Online::PostEvent(std::move(form)); }
}

void Analytics::LogEvent(const std::string& name, const Parameters& parameters) {
    std::set<std::string> used;
    HttpForm form;
    for (const auto& [key, value] : parameters) {
        // A repeated key throws before anything is sent, so no half event goes out.
        if (!used.insert(key).second) throw std::invalid_argument(name + " has two values for " + key);
        form.emplace_back(key, std::visit(AsText(), value));
    }
    // The event's own value wins over a user property of the same name.
    for (const auto& [key, value] : userProperties)
        if (!used.contains(key)) form.emplace_back(key, value);
    form.emplace_back("%event_name%", name);
    Tasks::Start(Send(std::move(form)));
}

void Analytics::SetUserProperty(const std::string& name, const std::string& value) { userProperties[name] = value; }

void NotificationAnalytics::LogAsked(bool allowed) { Analytics::LogEvent("NOTIFS_ASKED_v5", {{"allowed", allowed}}); }
void NotificationAnalytics::LogAllowed(const std::string& source, bool success) {
    Analytics::LogEvent("NOTIFS_ALLOWED_v5", {{"source", source}, {"success", success}});
}
void NotificationAnalytics::LogSubscribeToVersion(int nextTopic, int lastTopic, bool success) {
    Analytics::LogEvent("NOTIFS_SUBSCRIBE_TO_VERSION_v2",
                        {{"next_topic", nextTopic}, {"last_topic", lastTopic}, {"success", success}});
}
void NotificationAnalytics::LogSubscribeToExtra(bool success) {
    Analytics::LogEvent("NOTIFS_SUBSCRIBE_TO_EXTRA_v2", {{"success", success}});
}
void NotificationAnalytics::LogReceived(int type, int id) {
    Analytics::LogEvent("NOTFIS_NOTIF_RECEIVED", {{"type", type}, {"notification_id", id}});
}
void NotificationAnalytics::LogPopupShown(const std::string& type, int id, bool pushNotif) {
    Analytics::LogEvent("NOTIFS_POPUP_SHOWN", {{"type", type}, {"notification_id", id}, {"push_notif", pushNotif}});
}
void NotificationAnalytics::LogPopupAction(const std::string& action, int id, bool pushNotif) {
    Analytics::LogEvent("NOTIFS_POPUP_ACTION",
                        {{"action", action}, {"notification_id", id}, {"push_notif", pushNotif}});
}
