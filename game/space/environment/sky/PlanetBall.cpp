#include "game/space/environment/sky/PlanetBall.h"

#include "engine/graphics/Renderer.h"
#include "game/space/environment/site/BoxMesh.h"
#include "game/space/environment/sky/AtmosphereSettings.h"
#include "game/space/planets/Planet.h"
#include "game/space/terrain/heights/TerrainGlobalData.h"

COMPONENT(PlanetBall)

PlanetBall& PlanetBall::AddTo(SceneObject& parent, Planet& planet, int layer) {
    SceneObject& object = parent.AddChild("Ball");
    object.layer = layer;
    // The planet's diameter in metres; a parent that is scaled brings it to the size of the scene.
    object.transform.SetLocalScale(Double3::one * 2 * planet.radius);
    PlanetBall& made = object.Add<PlanetBall>();
    made.planet = &planet;
    made.look = std::make_shared<Material>("Planet");
    made.look->Set("_Radius", planet.radius);
    made.look->Set("_Color", planet.terrainData ? planet.terrainData->placeholderColor : planet.mapData.textColor);
    object.Add<Renderer>([&](Renderer& renderer) {
        renderer.mesh = BoxMesh();
        renderer.materials = {made.look};
        renderer.castsShadows = false;
    });
    return made;
}

void PlanetBall::LookFrom(const SkyView& view, int order) {
    object().Get<Renderer>()->sortingOrder = order;
    const Double3 up = view.camera - view.planetCentre;
    look->Set("_Up", up.normalized());
    // Back to metres whatever the scale of the view, and at least 0.5, so that a camera at or
    // below sea level still has a height.
    look->Set("_Height", std::max((up.magnitude() / view.planetRadius - 1) * planet->radius, 0.5));
    look->Set("_LightColorGradient", AtmosphereSettings::LightFor(*planet, {.map = view.map}));
    view.SetLight(*look);
    AtmosphereSettings::SetPropertiesOf(*planet, *look, view);
}
