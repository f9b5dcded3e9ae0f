// A planet as a smooth ball with sea, land, clouds and air: what is seen of it from the launch pad
// to the far side of the solar system, wherever no terrain is loaded. Worked out for each pixel, so it has no corners.
#pragma once

#include <memory>

#include "engine/scene/SceneObject.h"

class Material;
class Planet;

class PlanetBall : public Component {
public:
    static PlanetBall& AddTo(SceneObject& parent, Planet& planet);

    // Once a frame, when its parent is in place: its size and turn are the planet's. Along the axes of the scene.
    void LookFrom(const Double3& eye, const Double3& dirToSun);

private:
    void TakeLook();

    Planet* planet = nullptr;
    std::shared_ptr<Material> look;
};
