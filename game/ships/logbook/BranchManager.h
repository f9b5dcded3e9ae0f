// Holds the branches of the world that is flown. Comes and goes with its simulation.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/ships/logbook/Branches.h"

class BranchManager : public Component {
public:
    static BranchManager& OfFlight();
    Branches branches;

    void ClearBranches();  // forgets vessels that are gone, unless a living one comes from them
};
