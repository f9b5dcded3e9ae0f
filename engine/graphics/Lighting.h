// The light that comes from everywhere: sky, ground and surroundings. Of the whole program.
#pragma once

#include <memory>

#include "engine/graphics/Colour.h"

class Material;

struct Lighting {
    static inline std::shared_ptr<Material> sky;  // drawn behind everything by cameras that clear to the sky
    static inline Colour ambient{0.86f, 0.91f, 0.96f};
    static inline double ambientStrength = 0.5;
};
