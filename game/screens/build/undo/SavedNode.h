// A branch of the building bay as undo keeps it: what it is made of, and how its parts hang on each other.
#pragma once

#include <memory>

#include "game/ships/blueprint/PartSave.h"

class BuildNode;

struct SavedNode {
    PartSave partSave;
    std::string parentMagnet, myMagnet;  // "N:3"; none: a surface, or the common point of an engine cluster
    std::vector<SavedNode> children;     // in their order

    static SavedNode CreateFromNode(const BuildNode& node);
    // New parts, linked as they were. The branch itself belongs to the caller, who hangs it where it was.
    std::unique_ptr<BuildNode> Restore() const;
};
