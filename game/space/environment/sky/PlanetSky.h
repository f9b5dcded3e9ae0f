// What is seen of a planet behind all else: its air, rings and clouds, and a ball where no ground is drawn.
// Its object's place, turn and size are the planet's, in whatever scale; world and map have one each.
#pragma once

#include "engine/scene/SceneObject.h"

class CloudMaterials;
class Planet;
class PlanetBall;
class Renderer;
struct SkyView;

class PlanetSky : public Component {
public:
    static PlanetSky& AddTo(SceneObject& parent, Planet& planet, int layer);

    // A loaded planet has air and clouds. Drawn ground needs no ball, and brings its own clouds.
    void Show(bool isLoaded, bool isGroundDrawn, const CloudMaterials* clouds);
    // Once before each picture, when the object is in place. What is nearer has the higher order.
    void Draw(const SkyView& view, int order, const CloudMaterials* clouds);

    // How clouds have blown and how they are lit, in the scale of the view. `turn` is the planet's.
    static void UpdateClouds(Planet& planet, const CloudMaterials& clouds, const SkyView& view, const Rotation& turn);

    static constexpr int ordersEach = 10;  // a planet takes so many

private:
    Planet* planet = nullptr;
    bool isLoaded = false;
    Ref<PlanetBall> ball;
    Ref<Renderer> atmosphere, ring, clouds;
};
