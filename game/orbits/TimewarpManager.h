// The one clock of the world, and the ladder of speeds at which it runs.
// Up to 3x physics stays real; above, everything moves on rails along its orbit.
#pragma once

class TimewarpManager {
public:
    static inline TimewarpManager* main = nullptr;  // of the scene; none where no world is shown

    double worldTime = 0;  // seconds
    double timewarpSpeed = 1;
    bool realtimePhysics = true;
    int timewarpIndex = 0;  // on the ladder
};
