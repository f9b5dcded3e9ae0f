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
    static constexpr double longTry = 120;
    double sinceLoading = longTry;  // seconds of the player's time, for a quicksave; his own flight is no try
    bool isOnlyHere = false;        // its file was written over when he opened it
    bool isLongFlightLeft = true;   // "Flight before loading" is more than a short try

    FIELDS(WorldState, lastPlayedTicks, playtimeSeconds, cheatsEnabled, hasPlayers, sinceLoading, isOnlyHere,
           isLongFlightLeft)
};
