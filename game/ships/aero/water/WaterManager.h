// The sea and what falls into it: it splashes, breaks when it was too fast, and floats.
#pragma once

class Astronaut_EVA;
class Rocket;

struct WaterManager {
    // Every physics step
    static void ApplyBuoyancy(Rocket& rocket);
    static void ApplyBuoyancy(Astronaut_EVA& astronaut);
};
