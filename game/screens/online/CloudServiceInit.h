// Whether there is a server at all. What needs one begins here.
#pragma once

#include <functional>

class CloudServiceInit {
public:
    static void Init();  // at the start of the game
    // At once, as soon as the services are ready, or never. Any thread.
    static void WhenReady(std::function<void()> action);
};
