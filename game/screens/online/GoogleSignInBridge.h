// Signs the player in with the account of the device, where there is a bridge to it. Nothing in the game asks for it
// yet.
#pragma once

#include <functional>
#include <memory>

#include "engine/scene/ComponentType.h"

class GoogleSignInBridge : public Component {
public:
    struct Result {
        bool success;
        std::string token;  // on success
        std::string error;  // otherwise
    };
    using Callback = std::function<void(const Result&)>;

    // To the device. It answers once, on any thread.
    class Bridge {
    public:
        virtual ~Bridge() = default;
        void Initialize(GoogleSignInBridge& owner);
        virtual void DoInitialize() {}
        virtual void SignIn(Callback callback) = 0;
        virtual void SignOut() = 0;
        Ref<GoogleSignInBridge> Owner;
    };
    static inline std::unique_ptr<Bridge> bridge;  // none on desktops
    static bool IsSupportedPlatform() { return bridge != nullptr; }

    std::string webClientId;  // names the game to the account service

    // Both throw where there is no bridge. The callback runs on the main thread.
    void SignIn(Callback callback);
    void SignOut();

    void OnCreated() override;
    void OnFrame() override;

private:
    static Bridge& NeededBridge();
    struct Queue;
    std::shared_ptr<Queue> toRun;  // shared with the device's threads
};
