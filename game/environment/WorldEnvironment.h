// All that surrounds a flight: planets, sun, stars and air, the light that they give, and what stands on the ground.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/ComponentType.h"
#include "game/orbits/Location.h"

class Camera;
class PlanetBall;
class SpaceLight;
class Transform;

class WorldEnvironment : public Component {
public:
    // The scaled camera draws what is far, behind everything that the other one sees.
    void CreateEnvironment(Camera& camera, Camera& scaledCamera);

    void Enlarge(const std::string& planet, double factor);  // for pictures; nothing happens if there is none

    // Once a frame
    void PositionStaticObjects(const Location& view);
    void UpdateEnvironment(const Transform& camera);

    // The ground
    bool IsPlanetLoaded(const Planet& planet) const;
    void InstantLoadTerrain(std::optional<Double3> solarPosition, std::function<void()> onLoaded);
    bool isInstantLoading = false;  // nothing moves meanwhile

private:
    Ref<Camera> scaledCamera;
    Ref<SpaceLight> light;
    std::vector<Ref<PlanetBall>> planets;
};
