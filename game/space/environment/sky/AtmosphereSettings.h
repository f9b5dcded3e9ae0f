// The air of a planet as everything sees it: look-up tables that the card fills from the rules in the planet's file,
// and the colour of the sunlight that comes through. Lengths within the tables are radii of the planet.
// A table is made when it is first asked for.
#pragma once

#include <memory>

#include "engine/math/Double3.h"
#include "game/space/planets/AtmosphereRules.h"

class Camera;
class Planet;
class PropertyBlock;
class RenderTexture;
class Texture;

// Sunlight and sky light by the sun's height over a place: for the ground, and for clouds.
struct PlanetLightingTex {
    std::shared_ptr<RenderTexture> planetLightingTex_Terrain, planetLightingTex_Clouds;
};

// Where a planet stands in a scene, and how its sun does. Scene units may be metres or scaled.
struct SkyView {
    double planetRadius = 1;
    Double3 planetCentre;
    Double3 camera;
    Double3 dirToSun;
    double exposure = 1;
    double sunShare = 1;  // of the sun that no other body hides
    bool map = false;     // which kind of view: each has tables of its own

    Double3 DirUp() const { return (camera - planetCentre).normalized(); }
    double DistanceInRadii() const { return Double3::Distance(camera, planetCentre) / planetRadius; }
    void SetLight(PropertyBlock& material, double direct = 1, double ambient = 1) const;
    static constexpr double SunIntensity = 1.65;
};

class AtmosphereSettings {
public:
    static constexpr int PlanetLightingTexWidth = 128;
    explicit AtmosphereSettings(Planet& planet);
    static std::shared_ptr<AtmosphereSettings> Of(Planet& planet);  // none for a body without air
    const AtmosphereRules& rules() const;

    // What is left of white sunlight at a place; black where the planet hides the sun.
    Vector3 GetLightColor(const Double3& fromCentre, const Double3& dirToSun) const;  // metres
    // Airs between a place and space, or -1 when the planet is in the way. Both in radii.
    float GetOpticalDepth(const Vector3& place, const Vector3& direction) const;

    // The sky around a camera: once before each picture, for each view.
    void Render_FullSky_LUT(const SkyView& view);
    // For everything that is seen through this air, or lit through it
    void SetAtmosphereProperties(PropertyBlock& material, const SkyView& view) const;
    static void SetPropertiesOf(Planet& planet, PropertyBlock& material, const SkyView& view);  // also without air

    const PlanetLightingTex& LightingTables(bool map);
    // What ground, water and clouds take their light from: "_LightColorGradient". Also without air.
    struct Lit {
        bool clouds = false;  // else the ground
        bool map = false;     // else the world
    };
    static std::shared_ptr<const Texture> LightFor(Planet& planet, Lit what);
    static std::shared_ptr<const Texture> Render_PlanetLight_LUT_NoAtmosphere(bool map);

    void Unload();  // the sky's tables; they come back when they are needed

private:
    struct Place;
    void Render_OpticalDepth_LUT();
    std::shared_ptr<RenderTexture> Render_PlanetLight_LUT(double height, bool map);
    float Overcast(const SkyView& view) const;
    Vector3 LightFromClouds(const SkyView& view) const;
    float LowestGround() const;  // radii
    float GetRangeSize(float distance) const;
    Vector3 ColourOf(ColorOverwrite::Target target, float space, float sunset) const;

    Planet& planet;
    struct SkyTables {
        std::shared_ptr<RenderTexture> fullSkyLut, skyViewLut;
        Double3 from, sun;  // what they were made for: radii from the centre
    };
    std::shared_ptr<RenderTexture> opticalDepthLut;
    SkyTables skies[2];  // of the world, of the map
    PlanetLightingTex world, map;
};
