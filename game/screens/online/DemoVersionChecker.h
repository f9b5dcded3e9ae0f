// Tells the player of a demonstration when a newer one is out. Only phones have a key to ask for.
#pragma once

#include "engine/scene/ComponentType.h"

class Dialog;

class DemoVersionChecker : public Component {
public:
    static inline Ref<DemoVersionChecker> main;  // there is only one

    static inline std::string platformKey;  // "android_demo_version"; none: never asks
    // Seconds of real time, at least 1
    float intervalSeconds = 600;
    float retryIntervalSeconds = 5;    // after a failed request
    int editorBuildCodeOverride = -1;  // where buildCode.txt says nothing; below 0: never asks

    void OnCreated() override;
    void OnStart() override { ReadBuildCode(); }
    void OnFrame() override;

private:
    void ReadBuildCode();
    void Check();
    void OnFetched(bool success);
    void ShowOutdated();
    void WaitFor(float seconds);

    int buildCode = -1;
    bool isChecking = false;
    double nextCheckTime = 0;
    Ref<Dialog> outdatedMenu;  // while it is open
};
