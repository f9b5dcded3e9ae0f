// The solar system as the map shows it: planets with air, rings and clouds, their orbits and names, vessels and
// where they are going. MapEnvironment::RunUpdate lists what is drawn in a frame.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/scene/ComponentType.h"
#include "game/screens/map/MapSpace.h"

class Camera;
class ImageElement;
class Landmark;
class Material;
class Orbit;
class PlanetHolder;
class Player;

class MapEnvironment : public Component {
public:
    static inline Ref<MapEnvironment> main;  // of the flight scene
    MapEnvironment() { main = this; }

    struct Environment {
        Planet* planet;
        Ref<PlanetHolder> holder;
        std::shared_ptr<Material> influence;  // the look of its sphere of influence; none for the star
    };
    std::vector<Environment> environments;  // the star first, each planet followed by its moons
    void CreateEnvironment(Camera& mapCamera);
    void RunUpdate(const Double3& focus);  // every frame of the map
    void UnloadAll();                      // the ground of all planets

    // How large texts and marks are, by the player's settings: 1 is normal
    static double InterfaceScale();
    // 0 for orbits that have nothing to do with the planet the camera is at
    double GetOrbitAlpha_Focus(const Orbit& orbit) const;
    // Whether a place can be seen past all planets but one
    static bool CheckNotBlockedByPlanet(const Double3& point, const Planet* except = nullptr);
    // Those of a loaded planet, with their places on the map and how well they are seen
    using LandmarkVisitor = std::function<void(Landmark& landmark, const Double3& place, double alpha)>;
    static void ForEachLandmark(const Planet& planet, const LandmarkVisitor& visit);

private:
    // 0 where `value` is `gone`, 1 where it is `full` and beyond, whichever of them is larger
    static double Fade(double gone, double full, double value);

    void CreatePlanetEnvironment(Planet& planet);
    void CreateSun(Planet& star, SceneObject& sky);

    // The frame
    void PlacePlanet(const Environment& environment) const;
    void UpdateFocusPlanet();
    void DrawPlanets();
    void DrawInfluence(const Environment& environment, double distance, double alpha) const;
    void DrawPlayerIcons();
    void UpdateTargetReticle();
    void DrawTrajectories();
    void DrawWarpArrival() const;
    void DrawRelativeNodes();

    // Right before the picture
    void PrepareDrawing();
    void DrawSky(const Environment& environment, int order) const;
    void ShowSun() const;

    Ref<Camera> camera;
    Double3 eye;
    const Planet* focusPlanet = nullptr;  // the one whose surroundings the camera is in
    double focusAlpha = 1;                // of all that circles its parent
    Ref<SceneObject> sunSprites;
    Ref<ImageElement> targetReticle;
    std::shared_ptr<Material> stars, worldSky;
};
