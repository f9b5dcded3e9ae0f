/*
 * Passes topic requests to the push service and brings its answers back through MainThreadQueue,
 * since they may come on any thread. The callbacks are called unchecked there, so they mustn't be
 * empty.
 */
#include "game/screens/online/TopicSubscriptions.h"

#include "engine/log/Log.h"
#include "game/screens/online/PushService.h"
#include "game/tools/core/MainThreadQueue.h"

namespace {
// Sandbox topics get names of their own: "news" becomes "/topics/newsdevmode" instead of
// "/topics/news".
std::string FullName(const std::string& topic, bool sandbox) { return "/topics/" + topic + (sandbox ? "devmode" : ""); }

std::function<void(std::string)> Teller(bool sandbox, const std::function<void(bool)>& onComplete) {
    // Captures copies, since the answer may come after the caller has returned. An empty problem
    // means success.
    return [=](const std::string& problem) {
        MainThreadQueue::Enqueue([=] {
            if (sandbox && !problem.empty()) Log::Error(problem);
            onComplete(problem.empty());
        });
    };
}
}

void TopicSubscriptions::Subscribe(const std::string& topic, bool sandbox, std::function<void(bool)> onComplete) {
    PushService::main->Subscribe(FullName(topic, sandbox), Teller(sandbox, onComplete));
}
void TopicSubscriptions::Unsubscribe(const std::string& topic, bool sandbox, std::function<void(bool)> onComplete) {
    PushService::main->Unsubscribe(FullName(topic, sandbox), Teller(sandbox, onComplete));
}

void TopicSubscriptions::RefreshToken(std::function<void(bool, const std::string&)> onComplete) {
    const auto service = PushService::main;
    service->DeleteToken([=] {
        // Asked for only once the old token is reported deleted. The captured pointer keeps the
        // service alive until then, even if `main` is replaced.
        service->RequestToken([=](const std::optional<std::string>& token) {
            MainThreadQueue::Enqueue([=] { onComplete(token.has_value(), token.value_or("")); });
        });
    });
}
