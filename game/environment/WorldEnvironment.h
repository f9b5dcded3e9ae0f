// All that surrounds a flight: planets, sun, stars and air, the light that they give, and what stands on the ground.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/ComponentType.h"
#include "engine/tasks/Task.h"
#include "game/orbits/Location.h"

class Camera;
class Material;
class Mesh;
class PlanetHolder;
class SpaceLight;
class TerrainRenderer;
class Transform;

class WorldEnvironment : public Component {
public:
    struct Environment {
        Planet* planet;
        Ref<PlanetHolder> holder;
    };
    std::vector<Environment> environments;  // the star first, each planet followed by its moons
    PlanetHolder* HolderOf(const Planet& planet) const;

    // The scaled camera draws what is far, behind everything that the other one sees.
    void CreateEnvironment(Camera& camera, Camera& scaledCamera);

    void Enlarge(const std::string& planet, double factor);  // for pictures; nothing happens if there is none

    // Once a frame
    void PositionStaticObjects(const Location& view);
    void UpdateEnvironment(const Transform& camera);

    // The ground
    double planetLoadDistanceMultiplier = 1;
    bool IsPlanetLoaded(const Planet& planet) const;
    // Asks for the ground under a view. False while there is some in range that isn't there yet.
    bool HasGroundFor(const Location& view);
    // Loads all that is seen from a place in the solar system, and then calls; none: from where the camera is.
    void InstantLoadTerrain(std::optional<Double3> solarPosition, std::function<void()> onLoaded);
    Task<> InstantLoadTerrainIE(Double3 solarPosition, std::function<void()> onLoaded);
    bool isInstantLoading = false;  // nothing moves meanwhile

private:
    void CreatePlanetEnvironment(Planet& planet);
    TerrainRenderer* SpawnTerrainRenderer(Planet& planet, PlanetHolder& holder);

    Ref<Camera> worldCamera, scaledCamera;
    Ref<SpaceLight> light;
    int instantLoads = 0;
};
