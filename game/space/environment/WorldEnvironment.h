// All that surrounds a flight: planets, sun, stars and air, the light that they give, and what stands on the ground.
//
// Two scales: the ground below the view is drawn as large as it is while the camera is near. Everything else is drawn
// at 1:10,000 around the middle of scaled space, where the scaled camera stays; so are all skies.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/math/Rotation.h"
#include "engine/scene/ComponentType.h"
#include "engine/tasks/Task.h"
#include "game/space/orbits/Location.h"

class AmbientLighting;
class Camera;
class GroundLUT;
class Light;
class Material;
class PlanetHolder;
class TerrainRenderer;
class Transform;
struct SkyView;

class WorldEnvironment : public Component {
public:
    static inline Ref<WorldEnvironment> main;  // of the scene
    WorldEnvironment() { main = this; }

    struct Environment {
        Planet* planet;
        Ref<PlanetHolder> holder;
        double enlarged = 1;
        int layer = 0;  // of the ground: changes with its scale
    };
    std::vector<Environment> environments;  // the star first, each planet followed by its moons
    Environment* Find(const Planet& planet);

    // The scaled camera draws what is far, behind everything that the other one sees.
    void CreateEnvironment(Camera& camera, Camera& scaledCamera);
    void Enlarge(const std::string& planet, double factor);  // for pictures; nothing happens if there is none
    void ShowSunsFace();                                     // to who looks at it from near: no glare

    // Once a frame
    void PositionStaticObjects(const Location& view);
    void UpdateEnvironment(const Transform& camera);

    // The ground
    double planetLoadDistanceMultiplier = 1;
    bool IsPlanetLoaded(const Planet& planet);
    // Asks for the ground under a view. False while there is some in range that isn't there yet.
    bool HasGroundFor(const Location& view);
    // Loads all that is seen from a place in the solar system, and then calls; none: from where the camera is.
    void InstantLoadTerrain(std::optional<Double3> solarPosition, std::function<void()> onLoaded);
    Task<> InstantLoadTerrainIE(Double3 solarPosition, std::function<void()> onLoaded);
    bool isInstantLoading = false;  // nothing moves meanwhile
    static bool IsLoading() { return main && main->isInstantLoading; }

    // The light. Eyes adapt to the dark: 0 in sunlight, 1 in shadow and at night.
    bool exposureIsManual = false;
    double exposureValue = 0, exposureExponent = 2;
    double GetExposureFactor() const { return std::exp(exposureValue * exposureExponent); }
    struct Sunlight {
        double share;  // of the sun's disc that is seen
        Vector3 colour;
        Double3 direction;  // to the sun, also in shadow; along the axes of the solar system
    };
    static Sunlight GetSunLight(Planet& viewPlanet, const Double3& solarPosition);
    Ref<Light> mainLight;
    Ref<AmbientLighting> ambientLighting;
    std::shared_ptr<GroundLUT> groundLUT;

    void OnDestroyed() override;

private:
    struct Frame;  // what all planets of a frame share

    void CreatePlanetEnvironment(Planet& planet);
    void CreateSun(const Planet& star, SceneObject& sky);
    TerrainRenderer* SpawnTerrainRenderer(Planet& planet, PlanetHolder& holder);

    // In each frame
    Frame FrameOf(const Transform& camera) const;
    void UpdatePlanet(Environment& environment, const Frame& frame);
    void UpdateTerrain(const Environment& environment, const Frame& frame);
    void UpdateLighting(const Frame& frame);
    double WantedExposure(const Frame& frame, const Sunlight& seen) const;

    // Right before each picture, when the cameras stand where they will be
    void PrepareDrawing();
    void DrawSky(Environment& environment, const Frame& frame, int order);
    static void LightTerrain(const Environment& environment, const SkyView& view);
    void ShineOnSurroundings(const Environment& environment, const Frame& frame);
    void ShowSun(const Frame& frame);

    Ref<Camera> worldCamera, scaledCamera;
    Ref<SceneObject> sunSprites;
    Vector3 discLight{12};
    std::shared_ptr<Material> surfaceMaterial, flareMaterial, flareMaterialWide;
    Double3 lastEye;  // in the solar system
    int instantLoads = 0;
    bool isFirstFrame = true, hasJumped = false;  // jumped: the view is somewhere else at once
};
