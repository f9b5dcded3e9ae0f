// Marks a part that people can pass through, and says at which attachment points. Parts that are joined by open
// passages are one inside: whoever is in one of them can walk to all others.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/ships/parts/PartModules.h"

class TraversableModule final : public Component, public I_HasPart {
public:
    bool alwaysAllowTraversal = false;                  // through everything, whatever the neighbour says
    bool allowTraversalToSurfaceAttachedParts = false;  // that stick to its skin
    std::vector<int> traversableMagnetIndexes;

    // This one first, then the others by how many doors they are away.
    std::vector<TraversableModule*> GetInteriorallyConnectedModulesInNetwork();

    FIELDS(TraversableModule, alwaysAllowTraversal, allowTraversalToSurfaceAttachedParts, traversableMagnetIndexes)

private:
    bool Allows(const std::string& magnet) const;
};
