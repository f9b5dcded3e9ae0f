// The one clock of the world, and the ladder of speeds at which it runs.
// Up to 3x physics stays real; above, everything moves on rails along its orbit.
#pragma once

#include <string>

#include "engine/scene/Event.h"

struct WarpState {
    bool realtime = true;  // physics stays real
    bool showMsg = false;
};

class TimewarpManager {
public:
    static inline TimewarpManager* main = nullptr;  // of the scene; none where no world is shown
    TimewarpManager() { main = this; }
    ~TimewarpManager();
    TimewarpManager(const TimewarpManager&) = delete;

    double worldTime = 0;  // seconds
    static double WorldTime() { return main ? main->worldTime : 0; }
    double timewarpSpeed = 1;
    bool realtimePhysics = true;
    int timewarpIndex = 0;  // on the ladder

    // The ladder
    void AccelerateTime();
    void DecelerateTime();
    void StopTimewarp(bool showMsg);
    void TimewarpToMorning();  // where the player stands, else at the space centre
    static double SpeedAt(int index);
    double MaxTimewarpSpeed() const;

    // Applies a speed without a step on the ladder.
    void SetState(double speed, WarpState state = {});
    void Load(double worldTime, int index);
    Event<double, double> onSpeedChanged;  // before, now
    std::string GetSpeedText() const;      // "25x"

    // May the active player leave real physics? If not, he is told: no warp at all, or none above 3x.
    enum class Refusal { Silent, NoWarp, NoneFaster };
    static bool CanTimewarp(Refusal refusal);
    void CheckStopTimewarp_ForChangePlayer();

    // Once a frame. Returns the seconds asked for; the clock stops earlier where the warp has to end.
    // In a warp's first frame everything has moved by plain time, and so does the clock.
    double AdvanceTime();
    static constexpr double notice = 60;  // seconds to get ready for the air

    // How far this frame or physics step moves the world
    double DeltaTime() const;
    double FixedDeltaTime() const;
    static double UnscaledGameDeltaTime();  // 0 while paused

private:
    bool leavesPhysics = false;  // a warp has begun, and bodies have not been put on rails yet

    int HighestIndex() const;
    void StepTo(int index);
    bool StopWarpRequest();
};
