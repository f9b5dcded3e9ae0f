/*
 * Counts quick presses to unlock the developer tools and mirrors the state in a flag file, whose
 * mere existence means on.
 */
#include "game/tools/settings/DevelopmentMode.h"

#include <chrono>

#include "engine/log/Log.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/settings/DevToggles.h"

namespace {
using Time = std::chrono::steady_clock;

constexpr std::chrono::duration<double> longestPause(3), shortestPress(0.01);

FilePath GetFlagFile() { return StorageRoots::GetSavingFolder().GetFile("DevelopmentMode.txt"); }

void WriteFlagFile(bool on) {
    if (on) GetFlagFile().WriteText("");
    else GetFlagFile().DeleteFile();
}

Time::time_point lastPress, lastRelease = Time::now();
int pressCount = 0;
}

Bool_Local& DevelopmentMode::isOn() {
    static Bool_Local flag(GetFlagFile().FileExists());
    // A static, so that the writer is attached once, however often isOn is called.
    [[maybe_unused]] static const bool keepsFile = (flag.OnChange(&WriteFlagFile), true);
    return flag;
}

void DevelopmentMode::TriggerDown() {
    // The pause runs from the last release to this press.
    if (Time::now() - lastRelease > longestPause) pressCount = 0;
    lastPress = Time::now();
    Log::Info("Dev trigger down");
}

void DevelopmentMode::TriggerUp() {
    pressCount = Time::now() - lastPress > shortestPress ? pressCount + 1 : 0;
    lastRelease = Time::now();
    Log::Info("Dev trigger up: " + std::to_string(pressCount));
    // Only the third press acts; a fourth makes the count 4 and changes nothing.
    if (pressCount != 3) return;
    isOn() = true;
    DevToggles::frameStatistics.Show(true);
}
