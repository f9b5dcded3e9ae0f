// How the particles of a system look while they age.
#pragma once

#include <vector>

#include "engine/math/Double3.h"

struct ParticleLook {
    enum class Sprite { Puff, Wisp, Glow, Ring, Chip, Drop, Spray };
    enum class Facing {
        Camera,
        Way,    // drawn out along its motion past the object that made it
        Ground  // flat on the plane of that object
    };
    enum class Blend { Soft, Add };  // add: light only, it covers nothing

    // At ages from 0 to 1. What glows sends out that many times its colour as light of its own.
    struct Moment {
        float age = 0;
        Vector3 colour{1};  // linear
        float cover = 1, glow = 0;
    };

    Sprite sprite = Sprite::Puff;
    Facing facing = Facing::Camera;
    Blend blend = Blend::Soft;
    float grow = 1;                   // width at the end ÷ width at birth
    float stretch = 0;                // seconds of its motion by which `Way` draws it out
    float soft = 0.5f;                // fades within so many half widths before solid things
    bool ground = false;              // takes the colour of the ground below it
    std::vector<Moment> moments{{}};  // in order of age

    Moment At(float age) const;
    float WidthAt(float age) const { return 1 + (grow - 1) * (1 - (1 - age) * (1 - age)); }  // in widths at birth
};
