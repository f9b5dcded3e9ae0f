// Points of its part that take copies of one thing, in the order in which symmetry fills them.
#pragma once

#include "engine/scene/ComponentType.h"

class MagnetRefs : public Component {
public:
    std::vector<std::string> magnetRefs;  // "N:2"
    FIELDS(MagnetRefs, magnetRefs)
};
