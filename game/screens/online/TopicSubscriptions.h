// What the push service sends to this computer. Answers come on the main thread.
#pragma once

#include <functional>
#include <string>

class TopicSubscriptions {
public:
    static void Subscribe(const std::string& topic, bool sandbox, std::function<void(bool)> onComplete);
    static void Unsubscribe(const std::string& topic, bool sandbox, std::function<void(bool)> onComplete);
    static void RefreshToken(std::function<void(bool success, const std::string& token)> onComplete);
};
