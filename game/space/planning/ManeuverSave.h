// A manoeuvre node in the file of its rocket.
#pragma once

#include "game/space/orbits/LocationSave.h"
#include "game/space/planning/LocalDeltaV.h"

struct ManeuverSave {
    double time = 0;  // of the burn
    int skips = 0;
    LocalDeltaV localDeltaV;
    std::optional<LocationSave> location;  // of nodes that follow no other, or wait
    bool hasBegun = false, waits = false;  // for the node before it to lead there
    std::optional<Vector3> left;           // m/s, once its time has gone by

    FIELDS(ManeuverSave, time, skips, localDeltaV, location, hasBegun, waits, left)
};
