/*
 * Draws a planet on a box whose material works out the ball. AddTo creates it and sets what
 * depends on the planet alone; LookFrom adds eye, sun and turn each frame. Both write to the same
 * material that the renderer holds.
 */
#include "game/environment/sky/PlanetBall.h"

#include "engine/graphics/Renderer.h"
#include "engine/scene/Layers.h"
#include "game/environment/site/BoxMesh.h"
#include "game/environment/sky/AirLook.h"
#include "game/planets/Planet.h"

COMPONENT(PlanetBall)

PlanetBall& PlanetBall::AddTo(SceneObject& parent, Planet& planet) {
    SceneObject& object = parent.AddChild(planet.name);
    object.layer = Layer::Scaled;
    const AirLook air = AirLook::Of(planet);
    // The full width of the planet with its air, so that the box leaves room for the limb too.
    // Without air, top() is 0.
    object.transform.SetLocalScale(Double3::one * 2 * (planet.radius + air.top()));
    PlanetBall& made = object.Add<PlanetBall>();
    made.planet = &planet;
    made.look = std::make_shared<Material>("Planet");
    // Needs both planet and look, so it comes after them.
    made.TakeLook();
    object.Add<Renderer>([&](Renderer& renderer) {
        renderer.mesh = BoxMesh();
        renderer.materials = {made.look};
        renderer.castsShadows = false;
    });
    return made;
}

void PlanetBall::TakeLook() {
    AirLook::Of(*planet).SetIn(*look);
    look->Set("_Radius", planet->radius);
    look->SetKeyword("WATER", planet->hasOceans);
    look->SetKeyword("CLOUDS", planet->hasClouds);
    look->Set("_CloudHeight", double(planet->clouds.height));
    look->Set("_Ground", planet->mapData.textColor);
    look->Set("_DeepSea", planet->oceanData.deepColor_Map);
    look->Set("_ShallowSea", planet->oceanData.shallowColor_Map);
}

void PlanetBall::LookFrom(const Double3& eye, const Double3& dirToSun) {
    const Transform& root = object().parent()->transform;
    const Double3 up = eye - root.position();
    look->Set("_Up", up.normalized());
    // Dividing by the scale keeps the height true for an enlarged planet: 1000 from the middle at
    // scale 2 and a radius of 300 gives 200. The floor of 0.5 keeps the eye above the ground.
    look->Set("_Height", std::max(up.magnitude() / root.scale().x - planet->radius, 0.5));
    look->Set("_SunWay", dirToSun);
    look->Set("_Turn", glm::mat4(glm::mat4_cast(Inverse(root.rotation()))));  // to the axes of the ground
}
