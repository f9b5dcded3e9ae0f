// The launch site on the equator: a great hall, two pads, runways and landing zones on a green coast.
// One unit of its models is 0.85 m in flight; x points east, y up, z north.
// Launch places and the buildings that can be selected stand in content/shapes/site/Launch_Site.json.
#pragma once

#include "engine/scene/Scene.h"

class LaunchSite {
public:
    static constexpr double unit = 0.85;  // metres
    static constexpr Double3 hallPlace{-230, 0, 0};

    // Each returns the site's own object.
    static SceneObject& AddToPlanet(SceneObject& planet, double radius);  // at the planet's -z, for flight
    static SceneObject& AddToHub(Scene& scene);                           // with land and hills of its own
    static SceneObject& AddToBay(Scene& scene);                           // seen from within its child "Hall"
};
