// The flight plan of a rocket or an astronaut: manoeuvre nodes in the order in which they stand in it.
#pragma once

#include <memory>
#include <vector>

#include "game/space/planning/ManeuverNode.h"

struct ManeuverSave;

class Maneuvers {
public:
    explicit Maneuvers(Craft& owner) : owner(owner) {}

    std::vector<std::unique_ptr<ManeuverNode>> maneuvers;

    // After the node whose way the orbit belongs to, or first on an orbit that the owner is on. There it takes the
    // place of a burn that was missed.
    ManeuverNode& InsertNode(const Orbit& orbit, double burnTime, ManeuverNode* parent, int skips = 0);
    bool CanAddNodeAt(double burnTime, const ManeuverNode* parent) const;
    void RemoveNode(ManeuverNode& node);

    // Every frame: the next burn follows his way; what is flown already is no longer to be flown.
    static void RefreshNextOfPlayer();

    std::vector<ManeuverSave> Save() const;
    void Load(const std::vector<ManeuverSave>& saves);

private:
    ManeuverNode* DropMissed(double before);
    Craft& owner;
};
