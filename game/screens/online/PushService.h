// Messages that reach a player whose game is closed. A phone's maker runs such a service; this one stands where there
// is none: it has no token to give. Answers and messages may come on any thread.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

struct PushMessage {
    std::map<std::string, std::string> data;
    bool opensGame = false;  // the player tapped on it
};

class PushService {
public:
    virtual ~PushService() = default;
    static inline std::shared_ptr<PushService> main = std::make_shared<PushService>();

    virtual void DeleteToken(std::function<void()> done) { done(); }
    virtual void RequestToken(std::function<void(std::optional<std::string>)> done) { done({}); }
    // Tells what went wrong, or nothing.
    virtual void Subscribe(const std::string&, std::function<void(std::string)> done) { done("there is no service"); }
    virtual void Unsubscribe(const std::string&, std::function<void(std::string)> done) { done("there is no service"); }
    std::function<void(const PushMessage&)> onReceived;
};
