// What the player allowed himself in a world.
#pragma once

#include "engine/fields/Fields.h"

struct CheatsState {
    bool infiniteFuel = false;
    bool noAtmosphericDrag = false;
    bool noCollisionDamage = false;
    bool noGravity = false;
    bool noHeatDamage = false;
    FIELDS(CheatsState, infiniteFuel, noAtmosphericDrag, noCollisionDamage, noGravity, noHeatDamage)

    static CheatsState current;  // of the open world; WorldSession changes it
};
inline CheatsState CheatsState::current;
