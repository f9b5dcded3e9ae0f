/*
 * Turns a place and the sun's position into light for scenes without a planet: lamp, sky material,
 * shader globals and ambient probe. AddTo creates sky and lamp and calls Set, which picks a row of
 * air and turns the lamp. The static Fill takes a lamp from outside and leaves its direction
 * alone. Both end in the local Fill, which needs Lighting::sky to exist. OnDestroyed takes globals
 * and lighting back.
 */
#include "game/space/environment/light/Daylight.h"

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Lighting.h"
#include "engine/graphics/Material.h"
#include "engine/scene/Scene.h"

COMPONENT(Daylight)

namespace {
// Linear light; pictures pass through film grading.
struct Air {
    const char* sun;
    double sunStrength;
    Vector3 zenith, horizon;
    Vector3 ambient, ambientFromAbove;  // from all sides, and what faces up gets more of
    float haze;                         // in a thousand units
    Vector3 fromFloor{0};               // onto undersides of parts alone: what hangs under a roof keeps its shade
};
const Vector3 blue(0.07f, 0.24f, 0.66f), pale(0.57f, 0.87f, 1.03f);
// Indexed by Daylight::Place, so the rows must keep the order Outdoors, Indoors, Studio.
const Air air[] = {
    {"#FFE3BD", 1.78, blue, pale, {0.26f, 0.37f, 0.49f}, {0.16f, 0.22f, 0.38f}, 0.5f},
    {"#FFF0D8", 2.2, blue, pale, {0.70f, 0.68f, 0.63f}, {0.39f, 0.39f, 0.39f}, 0.5f, {0.5f, 0.44f, 0.36f}},
    {"#FFF1DC", 1.8, {2.2f, 2.3f, 2.4f}, {0.5f, 0.55f, 0.6f}, {0.56f, 0.61f, 0.7f}, {0.18f, 0.2f, 0.26f}, 0},
};
const Air night = {
    "#000000", 0, {0.008f, 0.013f, 0.03f}, {0.014f, 0.028f, 0.075f}, {0.04f, 0.05f, 0.08f}, {0.03f, 0.03f, 0.05f},
    0.3f};

// Moves each channel 70% towards their mean: blue (0.07, 0.24, 0.66) becomes about (0.25, 0.30,
// 0.42).
Vector3 Paler(const Vector3& light) { return glm::mix(light, Vector3((light.x + light.y + light.z) / 3), 0.7f); }

// What shines mirrors clouds and ground too, not the blue sky alone.
void SetMirrored(const Air& air) {
    if (!Graphics::IsRunning()) return;
    Lighting::sky->Set("_Zenith", Paler(air.zenith));
    Lighting::sky->Set("_Horizon", Paler(air.horizon));
    Lighting::sky->Set("_Ground", air.ambient * 0.5f);
    Lighting::MirrorSky();
}

void Fill(const Air& air, Light& sun) {
    sun.colour = Colour::FromHex(air.sun);
    sun.strength = air.sunStrength;
    // Has to come before the sky's own colours: it puts paler ones into the same material for
    // MirrorSky, and the next two lines replace them.
    SetMirrored(air);
    Lighting::sky->Set("_Zenith", air.zenith);
    Lighting::sky->Set("_Horizon", air.horizon);
    Graphics::globals.Set("_Haze", glm::vec4(air.horizon, air.haze));
    Graphics::globals.Set("_FloorLight", glm::vec4(air.fromFloor, 0));
    // Clears the remaining directions, which could still hold another scene's light.
    Lighting::ambient = {};
    Lighting::ambient.values[0] = air.ambient;
    Lighting::ambient.values[1] = air.ambientFromAbove;
}
}

Daylight& Daylight::AddTo(Scene& scene) {
    Lighting::sky = std::make_shared<Material>("DaySky");
    SceneObject& object = scene.Add("Daylight");
    Daylight& made = object.Add<Daylight>();
    made.sun = object.Add<Light>();
    made.Set(Outdoors, 90, 26);
    return made;
}

void Daylight::Set(Place place, double sunHeading, double sunHeight) {
    // A height of exactly 0 is night already, for every place.
    const Air& now = sunHeight > 0 ? air[place] : night;
    // The lamp points away from the sun: with the sun in the east, at 90, it is turned to 270 and
    // shines west.
    transform().SetRotation(FromEuler({sunHeight, sunHeading + 180, 0}));
    ::Fill(now, *sun);
}

void Daylight::Fill(Place place, Light& sun) {
    Lighting::sky = std::make_shared<Material>("DaySky");
    ::Fill(air[place], sun);
}

void Daylight::OnDestroyed() {
    for (const char* name : {"_Haze", "_FloorLight"}) Graphics::globals.Remove(name);
    Lighting::Reset();
}
