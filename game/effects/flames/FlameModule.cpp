/*
 * Draws one exhaust as a stretched box whose material gets its size, throttle and vacuum.
 * RunUpdate makes the flame at the first throttle above 0 and keeps it from then on, hidden while
 * the throttle is 0.
 */
#include "game/effects/flames/FlameModule.h"

#include "engine/graphics/Light.h"
#include "engine/graphics/Renderer.h"
#include "game/environment/site/BoxMesh.h"

COMPONENT(FlameModule)

namespace {
constexpr double smallestEngine = 0.2;  // metres; a nozzle below that belongs to a thruster

double Mix(double inAir, double inVacuum, double vacuum) { return inAir + (inVacuum - inAir) * vacuum; }

// One material serves all flames; what differs between them goes into each renderer's property
// block.
std::shared_ptr<Material> Fire() {
    static const auto fire = std::make_shared<Material>("Flame");
    return fire;
}
}

void FlameModule::RunUpdate(const WorldLocation*, float throttle, float vacuum) {
    if (throttle == lastThrottle && vacuum == lastVacuum) return;
    lastThrottle = throttle;
    lastVacuum = vacuum;
    if (throttle > 0 && !flame) AddFlame();
    if (flame) ShowFlame();
    // Dust over land and spray over sea begin here.
}

void FlameModule::AddFlame() {
    SceneObject& fire = object().AddChild("Flame");
    flame = fire.Add<Renderer>([](Renderer& renderer) {
        renderer.mesh = BoxMesh();
        renderer.materials = {Fire()};
        renderer.castsShadows = false;
    });
    // Returning here leaves glow null, which ShowFlame checks before it sets the light.
    if (transform().scale().x < smallestEngine) return;
    glow = fire.AddChild("Glow").Add<Light>([](Light& light) {
        light.kind = LightKind::Point;
        light.colour = Colour::FromHex("#FFB060");
        light.castsShadows = false;
    });
}

// At full throttle the flame is 15 radii long in air and 30 in vacuum; at throttle 0.5 it keeps
// 0.675 of that.
void FlameModule::ShowFlame() {
    flame->object().SetActive(lastThrottle > 0);
    if (lastThrottle <= 0) return;
    // In radii of the nozzle
    const double length = Mix(15, 30, lastVacuum) * (0.35 + 0.65 * lastThrottle), width = Mix(1.6, 9, lastVacuum);
    Transform& place = flame->transform();
    // Half the length down, so that the flame begins at the nozzle however long it is.
    place.SetLocalPosition({0, -length / 2, 0});
    place.SetLocalScale({2 * width, length, 2 * width});
    PropertyBlock values;
    values.Set("_Flame", glm::vec4(width, length, lastThrottle, lastVacuum));
    values.Set("_Seed", double(id() % 97));
    flame->SetBlock(std::move(values));
    if (!glow) return;
    const double radius = transform().scale().x;
    glow->range = 60 * radius;
    // At full throttle this gives 14 in air and 2.8 in vacuum.
    glow->strength = 14 * lastThrottle * (1 - 0.8 * lastVacuum);
}
