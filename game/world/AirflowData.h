// The air that a flying thing meets.
#pragma once

#include "engine/math/Double3.h"

struct AirflowData {
    float density = 0;     // 0.001 at sea level on Earth, 0 in space
    float speed = 0;       // m/s
    Vector3 direction{0};  // of the flight through the air
};
