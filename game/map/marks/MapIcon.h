// The mark of a rocket, an astronaut or a flag on the map.
#pragma once

#include "engine/graphics/Colour.h"
#include "engine/math/Double3.h"
#include "engine/scene/ComponentType.h"

class Player;

class MapIcon : public Component {
public:
    static MapIcon& Of(Player& player);  // each has one
    Double3 position() const;            // on the map
    double alpha = 0;                    // 0: not shown, and can't be picked
};
