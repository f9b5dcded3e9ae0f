// Between scene and planet. First form: the scene's origin is the planet's centre.
#pragma once

#include "engine/math/Double3.h"

class WorldView {
public:
    static Double3 ToPlanet_Pos(const Double3& scenePosition) { return scenePosition; }
};
