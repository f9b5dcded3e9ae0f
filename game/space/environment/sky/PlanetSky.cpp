/*
 * Builds the drawings that make up a planet's sky and sets their materials, visibility and order
 * for each picture. AddTo creates just the parts that the planet has, so the other methods test
 * each reference. Show decides which parts are visible and gives the clouds their materials; Draw
 * then fills the air's tables before it hands them to materials, and spreads the parts over the
 * orders from `order` to `order` + 5. Cloud materials come from outside and are only borrowed for
 * the call.
 */
#include "game/space/environment/sky/PlanetSky.h"

#include "engine/graphics/Renderer.h"
#include "game/space/environment/sky/AtmosphereSettings.h"
#include "game/space/environment/sky/PlanetBall.h"
#include "game/space/environment/sky/SkyMaterials.h"
#include "game/space/environment/sky/SkyMeshes.h"
#include "game/space/environment/sky/SkyTextures.h"
#include "game/space/planets/Planet.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/settings/DevToggles.h"

COMPONENT(PlanetSky)

namespace {
constexpr double airMargin = 1.02;  // its box is a little larger than the air

std::shared_ptr<Material> RingLook(const Planet& planet) {
    const auto look = std::make_shared<Material>("Rings");
    look->Set("_RingTexture", SkyTextures::Tile(planet.ringData.radialTexture));
    look->Set("_Color", planet.ringData.tint);
    look->Set("_Radius", planet.radius);
    return look;
}
}

PlanetSky& PlanetSky::AddTo(SceneObject& parent, Planet& planet, int layer) {
    SceneObject& object = parent.AddChild("Sky");
    object.layer = layer;
    PlanetSky& made = object.Add<PlanetSky>();
    made.planet = &planet;
    if (planet.hasTerrain) made.ball = PlanetBall::AddTo(object, planet, layer);
    if (planet.hasAtmosphere) {
        const AtmosphereMaterials air(planet);
        const double size = planet.radius * (planet.atmosphereSettings.atmosphereScale + 1) * 2 * airMargin;
        if (planet.atmosphereSettings.doSceneTransmittancePass) air.lum->SetKeyword("DIMMED");
        made.atmosphere =
            SkyMeshes::AddDrawing(object, "Atmosphere", SkyMeshes::Dome(planet.atmosphereSettings), {air.lum}, size);
        // A child of the atmosphere with scale 1: it takes over its size and is shown and hidden
        // with it.
        if (planet.atmosphereSettings.doSceneTransmittancePass)
            SkyMeshes::AddDrawing(made.atmosphere->object(), "Behind", made.atmosphere->mesh, {air.tran}, 1);
    }
    if (planet.hasRings)
        made.ring = SkyMeshes::AddDrawing(object, "Ring", SkyMeshes::Ring(planet), {RingLook(planet)}, 1);
    if (planet.hasClouds)
        made.clouds =
            SkyMeshes::AddDrawing(object, "Clouds", SkyMeshes::Ball(planet.clouds.biPolarBlendSizeDegrees, 32), {},
                                  planet.radius + planet.clouds.height);
    return made;
}

void PlanetSky::Show(bool loaded, bool isGroundDrawn, const CloudMaterials* looks) {
    isLoaded = loaded;
    if (ball) ball->object().SetActive(!isLoaded || !isGroundDrawn);
    if (atmosphere) atmosphere->object().SetActive(isLoaded);
    if (!clouds) return;
    clouds->object().SetActive(isLoaded && !isGroundDrawn && looks);
    // Emptied first, since Show may be called again and would otherwise pile up materials.
    clouds->materials.clear();
    for (const auto region : {TerrainUvRegion::Center, TerrainUvRegion::Top, TerrainUvRegion::Transition})
        if (looks) clouds->materials.push_back(looks->GetMaterial(region));
}

void PlanetSky::Draw(const SkyView& view, int order, const CloudMaterials* looks) {
    // Null also switches off the renderer and puts the ring in front below.
    const auto air = isLoaded && !DevToggles::disableAtmospheres ? AtmosphereSettings::Of(*planet) : nullptr;
    if (atmosphere) atmosphere->SetEnabled(air != nullptr);
    if (air) {
        // Must come before the properties are set, which pass on the tables for this kind of view.
        air->Render_FullSky_LUT(view);
        for (Renderer* renderer : atmosphere->object().GetAllBelow<Renderer>()) {
            air->SetAtmosphereProperties(*renderer->materials[0], view);
            // The pass that dims what lies behind is drawn first, then the air's own light over
            // it.
            renderer->sortingOrder = renderer == atmosphere ? order + 2 : order + 1;
        }
    }
    if (ball && ball->object().IsActive()) ball->LookFrom(view, order + 3);
    // The materials are brought up to date even while this object's own clouds are hidden.
    if (clouds && looks) {
        UpdateClouds(*planet, *looks, view, transform().rotation());
        clouds->sortingOrder = order + 4;
    }
    if (!ring) return;
    Material& look = *ring->materials[0];
    // Into the planet's own frame, as the ring turns with it.
    look.Set("_LightDir", Inverse(transform().rotation()) * view.dirToSun);
    // Subtracted in double and only then made float, so that large coordinates do not cost
    // precision.
    look.Set("_Planet", glm::vec4((view.planetCentre - view.camera).ToVector3(), float(view.planetRadius)));
    view.SetLight(look);
    // From within the air the ring is seen through it and is drawn before it; from outside it is
    // drawn last.
    const bool isBelowAir = air && view.DistanceInRadii() < planet->atmosphereSettings.atmosphereScale + 1;
    ring->sortingOrder = isBelowAir ? order : order + 5;
}

void PlanetSky::UpdateClouds(Planet& planet, const CloudMaterials& looks, const SkyView& view, const Rotation& turn) {
    const CloudData& clouds = planet.clouds;
    const double time = TimewarpManager::WorldTime(), around = planet.radius * 2 * pi;
    const auto blown = [&](const CloudLayer& layer) {
        // The fraction of a trip around the planet. With 1000 metres around, a speed of 10 and a
        // time of 250 it is 2.5 trips, so 0.5. Whole trips are dropped while still in double, or
        // the float would grow coarse as time goes on.
        const auto part = [&](float speed) { return float(std::fmod(time * speed / around, 1)); };
        return glm::vec4(part(layer.speed.x), part(layer.speed.y), part(layer.speed.x), part(layer.speed.y));
    };
    const Double3 sun = Inverse(turn) * view.dirToSun, eye = Inverse(turn) * view.DirUp();
    // UpdateFrame calls this for each of the cloud materials, after its own values.
    const auto light = [&](Material& material) {
        material.Set("_LightDir", sun);
        material.Set("_Eye", eye);
        view.SetLight(material, clouds.directionalLightStrength * clouds.brightnessMultiplier,
                      clouds.ambientLightStrength * clouds.brightnessMultiplier);
        AtmosphereSettings::SetPropertiesOf(planet, material, view);
    };
    // Metres in one unit of the scene, 1 where the scene is in metres; the height after it is in
    // metres too.
    looks.UpdateFrame(clouds, light, blown(clouds.layer1), blown(clouds.layer2), planet.radius / view.planetRadius,
                      (view.DistanceInRadii() - 1) * planet.radius);
}
