// The sea and what falls into it: it splashes, breaks when it was too fast, and floats.
#pragma once

class Rocket;

struct WaterManager {
    static void ApplyBuoyancy(Rocket& rocket);  // every physics step. Astronauts will have their own beside it
};
