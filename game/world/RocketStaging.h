// The stages of a rocket in flight. First form: none.
#pragma once

#include "engine/scene/ComponentType.h"

class Part;

class RocketStaging : public Component {
public:
    void RemovePart(Part&) {}
};
