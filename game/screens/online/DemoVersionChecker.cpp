/*
 * Asks the remote configuration at intervals for the newest demo build, and opens a dialog when
 * this build is lower. OnFrame starts a check once nextCheckTime has passed, and OnFetched weighs
 * the answer. Only one request is under way at a time.
 */
#include "game/screens/online/DemoVersionChecker.h"

#include <algorithm>

#include "engine/files/Files.h"
#include "engine/frame/Clock.h"
#include "engine/log/Log.h"
#include "engine/math/NumberText.h"
#include "engine/scene/SceneObject.h"
#include "game/screens/online/RemoteConfig.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/dialogs/Dialog.h"
#include "game/tools/ui/screens/ScreenManager.h"

COMPONENT(DemoVersionChecker)

void DemoVersionChecker::OnCreated() {
    if (main) object().Destroy();
    else main = this;
}

void DemoVersionChecker::ReadBuildCode() {
    const auto file = Files::Content() / "buildCode.txt";
    if (!std::filesystem::exists(file) || !ReadNumberText(Files::ReadText(file), buildCode))
        buildCode = editorBuildCodeOverride;
}

void DemoVersionChecker::OnFrame() {
    if (platformKey.empty() || Clock::unscaledTime < nextCheckTime) return;
    // The short wait is set before the request, so a failed answer can simply return and the next
    // try still comes. A good answer puts the long wait in its place.
    WaitFor(retryIntervalSeconds);
    Check();
}

// The floor of one second keeps a setting of 0 from asking on every frame.
void DemoVersionChecker::WaitFor(float seconds) { nextCheckTime = Clock::unscaledTime + std::max(seconds, 1.0f); }

void DemoVersionChecker::Check() {
    if (isChecking) return;
    if (buildCode < 0) return WaitFor(intervalSeconds);
    isChecking = true;
    RemoteConfig::FetchAndActivate([self = Ref(this)](bool success) {
        if (self) self->OnFetched(success);
    });
}

void DemoVersionChecker::OnFetched(bool success) {
    isChecking = false;
    if (!success) return;
    const std::int64_t newest = RemoteConfig::GetLong(platformKey, 0);
    // Build 41 against 42 opens the dialog; 42 against 42 waits, as does the default 0.
    if (newest < 1 || buildCode >= newest) return WaitFor(intervalSeconds);
    Log::Info("DemoVersionChecker: out of date (build " + std::to_string(buildCode) + " < demo " +
              std::to_string(newest) + ")");
    ShowOutdated();
}

void DemoVersionChecker::ShowOutdated() {
    if (!outdatedMenu) {
        // Leaves the short wait in force, so the dialog is tried again soon.
        if (!ScreenManager::main) return;
        Dialog& dialog = Dialog::New("Outdated");
        dialog.AddText(Loc::Newer_Version);
        dialog.AddAnswer(dialog.sheet(), Loc::Close, Make::Plain, CloseMode::Current, {});
        dialog.Open();
        outdatedMenu = dialog;
    }
    WaitFor(intervalSeconds);
}
