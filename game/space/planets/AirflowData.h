// The air that a flying thing meets.
#pragma once

#include "game/space/orbits/Location.h"

struct AirflowData {
    float density = 0;     // 0.001 at sea level on Earth, 0 in space
    float speed = 0;       // m/s
    Vector3 direction{0};  // of the flight through the air; zero when there is none

    // What drag grows with
    static float GetDragPressure(float speed, float density);
    float DragPressure() const { return GetDragPressure(speed, density); }

    // Air turns with the ground.
    static Double3 GetAirRelativeVelocity(const Location& location, const Double3& velocity);
    static AirflowData At(const Location& location);
};

// How far exhaust spreads: 1 in a vacuum, 0 at sea level on Earth, less in thicker air.
float GetVacuumExpansion(float density, bool vacuumEngine);
