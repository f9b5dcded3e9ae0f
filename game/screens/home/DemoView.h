// Places from which the demonstrations look at the planets.
#pragma once

#include "engine/math/Double3.h"

class GameCamera;
class Planet;
struct Location;

struct DemoView {
    static void MoonSurface(GameCamera& camera);  // on open ground, looking east, where the Earth stands
    static void EarthOrbit(GameCamera& camera);   // over the day side
    // Degrees: `heading` is 90 to the east, `down` counts from the horizon.
    static void From(GameCamera& camera, const Location& place, double heading, double down);

    static constexpr double evening = 5165000;  // seconds: then the Earth is nearly full over that open ground
    // The next time after it at which it is so many hours after midnight where `up` leads on a planet.
    static double TimeOfHour(const Planet& planet, const Double3& up, double hour);
};
