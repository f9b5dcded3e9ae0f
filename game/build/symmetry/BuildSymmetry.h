// Which parts of the build belong together as copies of each other, and how new ones are copied.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/build/tree/BuildNode.h"

class BuildSymmetry : public Component {
public:
    // The copies of a part, without itself. None for parts that wait aside.
    std::vector<Part*> GetSymmetricalParts(const Part& part) const;
};
