// The launch site on the equator: a great hall, two pads, runways and landing zones on a green coast.
// One unit of its models is 0.85 m in flight; x points east, y up, z north.
#pragma once

#include <vector>

#include "engine/scene/Scene.h"

class LaunchSite {
public:
    static constexpr double unit = 0.85;  // metres
    static constexpr Double3 hallPlace{-230, 0, 0};

    // Where rockets start, as children of the site, named by their id.
    struct Place {
        const char* id;
        Double3 position, turn;
    };
    static const std::vector<Place> launchPlaces;

    // Buildings that can be selected: children that stand where their marker goes.
    struct Building {
        const char* name;
        Double3 marker;
    };
    static const std::vector<Building> buildings;

    // Each returns the site's own object.
    static SceneObject& AddToPlanet(SceneObject& planet, double radius);  // at the planet's -z, for flight
    static SceneObject& AddToHub(Scene& scene);                           // with land and hills of its own
    static SceneObject& AddToBay(Scene& scene);                           // seen from within the hall
};
