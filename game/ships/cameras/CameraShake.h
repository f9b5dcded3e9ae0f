// What the camera feels: short shocks, and the engines of the rocket it follows.
#pragma once

#include "engine/math/Double3.h"

class CameraShake {
public:
    static void Add(float strength, float seconds, const Double3& position);  // in the scene
    static double Now();                                                      // how strongly it shakes; once a frame
    static void Clear();
};
