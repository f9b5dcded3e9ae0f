// Places from which the demonstrations look at the planets.
#pragma once

class GameCamera;
struct Location;

struct DemoView {
    // On open ground, looking east, where the Earth stands; so many degrees below the horizon.
    static void MoonSurface(GameCamera& camera, double down = 0);
    static void EarthOrbit(GameCamera& camera);  // over the day side
    // Degrees: `heading` is 90 to the east, `down` counts from the horizon.
    static void From(GameCamera& camera, const Location& place, double heading, double down);
    static constexpr double evening = 5165000;  // seconds: then the Earth is nearly full there
};
