// A planet as a smooth ball of one colour: what is seen of it until its ground is there. Worked out for each pixel, so
// it has no corners. Its parent's place, turn and size are the planet's, in whatever scale.
#pragma once

#include <memory>

#include "engine/scene/SceneObject.h"

class Material;
class Planet;
struct SkyView;

class PlanetBall : public Component {
public:
    static PlanetBall& AddTo(SceneObject& parent, Planet& planet, int layer);

    void LookFrom(const SkyView& view, int order);  // once for each picture, when its parent is in place

private:
    Planet* planet = nullptr;
    std::shared_ptr<Material> look;
};
