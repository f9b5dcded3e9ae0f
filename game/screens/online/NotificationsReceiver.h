// Asks at a suitable moment whether the player wants to hear what is new, and shows the news that messages announce.
#pragma once

#include <map>

#include "engine/scene/ComponentType.h"
#include "engine/tasks/Task.h"

struct PushMessage;

class NotificationsReceiver : public Component {
public:
    static constexpr int CurrentVersionNumber = 5;  // the topic of this version

    void OnStart() override;
    void OnFrame() override;

private:
    // The question
    Task<> AskMenuProcess_Android();
    void OpenAskMenu();
    void AskPermission();

    // The service
    void RegisterForMessages(const std::string& source);
    void SubscribeTopics();
    void ListenForMessages();
    void OnExtraTopicSubscribed(bool success);
    void OnVersionTopicSubscribed(bool success);

    // Its messages
    void HandlePayload(const std::map<std::string, std::string>& data, bool opened);
    Task<> OpenNews(int id);

    struct Inbox;  // shared with the service's thread
    std::shared_ptr<Inbox> receivedMessages;
};
