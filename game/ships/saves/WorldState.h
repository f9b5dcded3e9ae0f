// What describes a world besides its vessels.
#pragma once

#include "engine/fields/Fields.h"

// Nothing to choose yet: the file marks the folder as a world.
struct WorldSettings {
    FIELDS(WorldSettings)
};

struct WorldState {
    std::int64_t lastPlayedTicks = 0;  // local time: 100 ns since the year 1; 0 for never
    double playtimeSeconds = 0;
    bool cheatsEnabled = false;  // once and for good
    bool hasPlayers = false;     // there was someone to fly when it was last saved

    // Which flight is lost when another one is loaded: see QuicksaveList.cpp
    static constexpr double longTry = 300;
    double sinceLoading = longTry;  // seconds of play, or since making a quicksave
    bool isLongFlightLeft = true;   // "Flight before loading" is more than a short try or a wreck

    FIELDS(WorldState, lastPlayedTicks, playtimeSeconds, cheatsEnabled, hasPlayers, sinceLoading, isLongFlightLeft)
};
