/*
 * Derives the game's folders from one storage root and keeps notification records as small text
 * files. Paths are put together anew on each call, and no folder is created here. A record holds
 * either the time and session of the last showing, or a bare count. Both kinds use the same file
 * for a given name and scope, so a name should serve one of them. A failed write is logged and
 * goes no further, but a failed read can throw.
 */
#include "game/tools/core/files/StorageRoots.h"

#include <cassert>
#include <ctime>

#include "engine/files/Files.h"
#include "engine/log/Log.h"
#include "engine/math/NumberText.h"
#include "game/tools/core/GameInit.h"

namespace {
using Clock = std::chrono::system_clock;

struct ShownRecord {
    Clock::time_point time;
    int session;
};

// It has no "|" in it, because ReadShown splits the record there. Records written with another
// pattern count as unreadable.
constexpr const char* timeFormat = "%m/%d/%Y %H:%M:%S";  // local time

// What can't be noted is shown again another time.
void WriteRecord(const FilePath& file, const std::string& text) {
    try {
        file.WriteText(text);
    } catch (const std::exception& problem) { Log::Warning(problem.what()); }
}

void WriteShown(const FilePath& file) {
    char time[32];
    const std::time_t now = Clock::to_time_t(Clock::now());
    std::strftime(time, sizeof time, timeFormat, std::localtime(&now));
    WriteRecord(file, std::string(time) + "|" + std::to_string(GameInit::SessionCount));
}

// Gives nothing when the bar is missing, the session isn't a number or the time doesn't fit the
// pattern.
std::optional<ShownRecord> ReadShown(const FilePath& file) {
    const std::string text = file.ReadText();
    const auto bar = text.find('|');
    std::tm time{};
    int session;
    if (bar == std::string::npos || !ReadNumberText(std::string_view(text).substr(bar + 1), session)) return {};
    // `strptime` returns where it stopped, or null. It has to stop exactly at the bar, so a short
    // time or extra text before the bar is refused.
    if (strptime(text.c_str(), timeFormat, &time) != text.c_str() + bar) return {};
    // -1 lets `mktime` find out whether summer time applied; the 0 from above would shift summer
    // records by an hour.
    time.tm_isdst = -1;
    return ShownRecord{Clock::from_time_t(std::mktime(&time)), session};
}
}

FolderPath StorageRoots::GetPlatformRoot() { return FolderPath((Files::Storage() / "Data").string()); }
FolderPath StorageRoots::GetSavingFolder() { return GetPlatformRoot().AppendPath("/../Saving"); }
FolderPath StorageRoots::GetWorldsFolder() { return GetSavingFolder().AppendPath("Worlds"); }
FolderPath StorageRoots::GetBlueprintsFolder() { return GetSavingFolder().AppendPath("Blueprints"); }
FolderPath StorageRoots::GetBlueprintIconsFolder() { return GetSavingFolder().AppendPath("BlueprintIcons"); }
FolderPath StorageRoots::GetSettingsFolder() { return GetSavingFolder().AppendPath("Settings"); }
FolderPath StorageRoots::GetCustomTranslationsFolder() { return GetPlatformRoot().AppendPath("Custom Translations"); }

FilePath StorageRoots::GetNotificationFile(const std::string& name, Scope scope) {
    // World scope needs `openWorld` to be set, since it is dereferenced below.
    assert(scope == Scope::Global || openWorld);
    const FolderPath root = scope == Scope::Global ? GetSavingFolder() : *openWorld;
    return root.GetFolder("Notifications").GetFile(name + ".txt");
}
bool StorageRoots::NotificationExists(const std::string& name, Scope scope) {
    return GetNotificationFile(name, scope).FileExists();
}
void StorageRoots::MarkNotificationShown(const std::string& name, Scope scope) { TryShowOnce(name, scope); }
bool StorageRoots::TryShowOnce(const std::string& name, Scope scope) {
    const FilePath file = GetNotificationFile(name, scope);
    if (file.FileExists()) return false;
    WriteShown(file);
    return true;
}

// Stays silent while both limits hold; passing either one is enough. With `sessions` 3 and a
// record from session 10, it is silent up to 13 and speaks from 14, or sooner once `wait` is over.
bool StorageRoots::ShouldShowReminder(const std::string& name, std::chrono::seconds wait, int sessions,
                                      bool resultWhenUnreadable, Scope scope) {
    const FilePath file = GetNotificationFile(name, scope);
    // With no record yet, this writes the first one, so the code below always has a file to read.
    if (TryShowOnce(name, scope)) return true;
    const auto last = ReadShown(file);
    if (last && Clock::now() <= last->time + wait && GameInit::SessionCount <= last->session + sessions) return false;
    // Both limits start again from now. An unreadable record is replaced too, so
    // `resultWhenUnreadable` normally decides just once.
    WriteShown(file);
    return last ? true : resultWhenUnreadable;
}
void StorageRoots::DeleteNotification(const std::string& name, Scope scope) {
    GetNotificationFile(name, scope).DeleteFile();
}

int StorageRoots::ReadNotificationCounter(const std::string& name, Scope scope) {
    const FilePath file = GetNotificationFile(name, scope);
    int count;
    // The order matters: ReadText throws on a missing file, and `count` has no value until a
    // number was read. Missing or unreadable counts as 0, so the next increment writes 1.
    return file.FileExists() && ReadNumberText(file.ReadText(), count) ? count : 0;
}
void StorageRoots::IncrementNotificationCounter(const std::string& name, Scope scope) {
    WriteRecord(GetNotificationFile(name, scope), std::to_string(ReadNotificationCounter(name, scope) + 1));
}
