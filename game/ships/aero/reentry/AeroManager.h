// Looks at every ship in the fire along its own wind, from upstream, and lays the views out side by side: the atlas.
// Its x and y are metres from the lower left corner, its z metres down the stream from the ship's foremost point.
#pragma once

#include "game/ships/aero/reentry/ObjectData.h"

struct AeroAtlas {
    Double3 size;  // the deepest ship and 100 m behind it
};

struct AeroManager {
    // Gives each object its place, with that many metres free around it:
    //   aeroMatrix   from the world into the atlas        uvMatrix   the same, with x and y from 0 to 1 across it
    //   depthUvRect  left, bottom, right and top of its place, from 0 to 1
    // Those that move with the air, or have no shape, leave the list.
    static AeroAtlas RunPacker(std::vector<ObjectData>& objects, float margin);
};
