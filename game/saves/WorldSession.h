// The opened world. First form: its cheats.
#pragma once

#include "game/saves/CheatsState.h"

class WorldSession {
public:
    static inline WorldSession* main = nullptr;
    CheatsState cheats;

    static CheatsState Cheats() { return main ? main->cheats : CheatsState(); }
};
