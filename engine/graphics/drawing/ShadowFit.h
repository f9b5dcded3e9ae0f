// How the maps of the sun's shadows lie over a view: one for each part of it, further ones coarser.
#pragma once

#include <vector>

#include "engine/math/Bounds.h"

class Camera;

struct ShadowFit {
    Matrix4 toScreen{1};          // from places relative to the eye to the map, as a parallel view along the sunlight
    Matrix4 receivers{1};         // the same, but only as wide as what is seen in this part
    double end = 0;               // distance from the camera
    double width = 1, depth = 1;  // of the map, in units

    // `seen` is all that the camera sees.
    static std::vector<ShadowFit> Cascades(const Camera& camera, const Rotation& sun, const Bounds& seen);
};
