// The solar system as the map shows it: planets with air, rings and clouds, their orbits and names, vessels and
// where they are going. MapEnvironment::RunUpdate lists what is drawn in a frame.
#pragma once

#include <vector>

#include "engine/scene/ComponentType.h"
#include "game/map/MapSpace.h"

class Camera;
class Orbit;
class PlanetHolder;

class MapEnvironment : public Component {
public:
    static inline Ref<MapEnvironment> main;  // of the flight scene
    MapEnvironment() { main = this; }

    struct Environment {
        Planet* planet;
        Ref<PlanetHolder> holder;
    };
    std::vector<Environment> environments;  // the star first, each planet followed by its moons
    void CreateEnvironment(Camera& mapCamera);
    void RunUpdate(const Double3& focus);  // every frame of the map

    // How large texts and marks are, by the player's settings: 1 is normal
    static double InterfaceScale();
    // 0 for orbits that have nothing to do with the planet the camera is at
    double GetOrbitAlpha_Focus(const Orbit& orbit) const;
    // Whether a place can be seen past all planets but one
    static bool CheckNotBlockedByPlanet(const Double3& point, const Planet* except = nullptr);
};
