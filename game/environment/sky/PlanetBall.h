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

    void Enlarge(double factor);  // for pictures: it looks that much larger than it is
    void LookFrom(const Double3& eye);  // in the scene; once a frame, when the view is set

private:
    void TakeLook();

    Planet* planet = nullptr;
    double factor = 1;
    std::shared_ptr<Material> look;
};
