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
    FIELDS(WorldState, lastPlayedTicks, playtimeSeconds, cheatsEnabled, hasPlayers)
};
