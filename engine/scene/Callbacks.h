// Who wants to be called at every step and frame, in call order. Used by scene objects and Frame only.
#pragma once

#include <functional>
#include <memory>

#include "engine/scene/ComponentType.h"

class Callbacks {
public:
    static void Add(Component& component);
    static void Remove(Component& component);
    // Starts what has not started, then calls everyone who was there when the round began.
    // An error is logged and costs only the callback it came from.
    static void Run(CallbackKind kind);
    static void CloseGaps();  // between rounds

    struct Entry;

private:
    static bool Begin(std::vector<Entry>& list, std::size_t at);
    template <int kind> static void Run(std::vector<Entry>& list, std::size_t size);
};

// Destroying marks; the sweep ends. Later marks wait for the next one.
class Sweep {
public:
    static void AtNext(std::function<void()> end);
    static void Run();
    // Ended objects keep their memory until no callback can still be running in them.
    static void Bury(std::unique_ptr<Object> ended);
};
