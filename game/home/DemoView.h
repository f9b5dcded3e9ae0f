// Places from which the demonstrations look at the planets.
#pragma once

class GameCamera;
class Planet;

struct DemoView {
    // On open ground, looking east, where the Earth stands; so many degrees below the horizon.
    static void MoonSurface(GameCamera& camera, double down = 0);
    static void EarthOrbit(GameCamera& camera);  // over the day side
    static constexpr double evening = 5165000;   // seconds: then the Earth is nearly full there
};
