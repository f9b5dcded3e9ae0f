// One turn of the game loop. The order of everything that happens in a frame stands in Frame.cpp.
#pragma once

#include <functional>
#include <vector>

class Frame {
public:
    // Runs one frame of `seconds` of real time. Tests and scripts choose the length; the game measures it.
    static void Run(double seconds);

    // While anybody holds them, neither physics-step callbacks nor the solver run; frames and clocks go on.
    static inline int physicsHolds = 0;
    static inline bool drawing = true;  // off: cameras and interface are not drawn in this frame

    // The other services of the engine take their places here when they start.
    struct Services {
        std::function<void()> readInput;        // snapshot of all devices
        std::function<void()> reportReadBacks;  // finished loads and graphics read-backs
        std::function<void()> moveBodies;       // one solver step
        std::function<void()> reportContacts;   // contact events of that step
        std::function<void()> animate;
        std::function<void()> layOut;  // interface layout
        std::function<void()> draw;    // cameras with their effects, then the interface
    };
    static Services services;

    // Quitting asks first: handlers save what they keep, and any may refuse. Then the notice goes out, before anything
    // is destroyed.
    static bool AskToQuit();
    static inline bool quitting = false;
    static std::vector<std::function<bool()>> quitHandlers;  // false refuses
    static std::vector<std::function<void()>> quitNotices;

    // Back to the state of a new program: all scenes, clocks, tasks and services. Between tests.
    static void Reset();

private:
    static void RunPhysicsSteps();
    static void EndMarked();
};
