// Where the game keeps its files, all inside the player's storage folder:
//
//   Data/    Custom Translations/  Logs/
//   Saving/  Worlds/  Blueprints/  BlueprintIcons/  Settings/  Notifications/
//
// Notification records are small files there, or in the open world, that remember what the player was shown.
#pragma once

#include <chrono>
#include <optional>

#include "game/tools/core/files/FolderPath.h"

enum class NotificationScope { Global, World };

class StorageRoots {
public:
    static FolderPath GetPlatformRoot();
    static FolderPath GetSavingFolder();
    static FolderPath GetWorldsFolder();
    static FolderPath GetBlueprintsFolder();
    static FolderPath GetBlueprintIconsFolder();
    static FolderPath GetSettingsFolder();
    static FolderPath GetCustomTranslationsFolder();

    // What was shown, and when. Asking writes nothing.
    using Scope = NotificationScope;
    static FilePath GetNotificationFile(const std::string& name, Scope scope);
    static bool NotificationExists(const std::string& name, Scope scope);
    static void MarkNotificationShown(const std::string& name, Scope scope);  // keeps the record of the first time
    static bool TryShowOnce(const std::string& name, Scope scope);            // true only the first time ever
    // True the first time, then again when `wait` or more than `sessions` starts of the game have gone by.
    static bool ShouldShowReminder(const std::string& name, std::chrono::seconds wait, int sessions,
                                   bool resultWhenUnreadable, Scope scope);
    static void DeleteNotification(const std::string& name, Scope scope);
    static int ReadNotificationCounter(const std::string& name, Scope scope);
    static void IncrementNotificationCounter(const std::string& name, Scope scope);

    // Set by whoever opens and closes worlds
    static inline std::optional<FolderPath> openWorld;
};
