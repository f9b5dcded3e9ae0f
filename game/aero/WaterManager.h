// What water does to things that swim or sink. First form: nothing.
#pragma once

class Player;

struct WaterManager {
    static void ApplyBuoyancy(Player&) {}
};
