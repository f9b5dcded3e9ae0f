/*
 * Loads the player's choices and lets a request through only while they permit it. Start reads
 * them before the services begin, because the first fetch of RemoteConfig already passes through
 * Get and would otherwise meet the defaults, which refuse.
 */
#include "game/screens/online/Online.h"

#include "engine/scene/Scene.h"
#include "game/screens/online/CloudServiceInit.h"
#include "game/screens/online/DemoVersionChecker.h"
#include "game/screens/online/GoogleSignInBridge.h"
#include "game/screens/online/NotificationsReceiver.h"
#include "game/screens/online/RemoteConfig.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/core/files/StorageRoots.h"

namespace {
FilePath File() { return StorageRoots::GetSettingsFolder().GetFile("Online.json"); }
Task<HttpAnswer> Refuse() { co_return HttpAnswer(); }
}

void Online::Start() {
    choices = JsonWrapper::Load<OnlineChoices>(File()).value_or(OnlineChoices());
    CloudServiceInit::Init();
    RemoteConfig::Init();
}

void Online::AddTo(Scene& scene) {
    Start();
    scene.Add("Notifications").Add<NotificationsReceiver>();
    scene.Add("DemoVersion").Add<DemoVersionChecker>();
    scene.Add("SignIn").Add<GoogleSignInBridge>();
}

void Online::Allow() {
    choices.allowed = true;
    JsonWrapper::Save(File(), choices, true);
}

// With nothing but slashes, or nothing at all, the search gives npos, and npos + 1 wraps to 0: the
// result is empty. "host//" finds the "t" at 3 and keeps 4 characters.
std::string Online::Address() { return choices.address.substr(0, choices.address.find_last_not_of('/') + 1); }

Task<HttpAnswer> Online::Get(std::string address) { return IsAllowed() ? Http::Get(std::move(address)) : Refuse(); }
// Needs two consents: the general one, and the one for being counted, which Allow doesn't touch.
Task<HttpAnswer> Online::PostEvent(HttpForm form) {
    return IsAllowed() && choices.events ? Http::Post(Address() + "/san/post.php", std::move(form)) : Refuse();
}
