/*
 * Lights the scene with one sun, a sky material, haze and ambient light, all taken from a table of
 * fixed looks. AddTo makes the sky and the sun before the first Set, which writes to both; a later
 * Set replaces the whole look. Sky, haze and ambient light are global, so they are taken back when
 * the object is destroyed.
 */
#include "game/environment/Daylight.h"

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Lighting.h"
#include "engine/graphics/Material.h"
#include "engine/scene/Scene.h"

COMPONENT(Daylight)

namespace {
struct Air {
    const char *sun, *zenith, *horizon;
    double sunStrength;
    Vector3 ambient, ambientFromAbove;  // linear light: from all sides, and what faces up gets more of
    float haze;                         // in a thousand units
};
// Indexed by Place, so the rows have to keep the order of that enum.
const Air air[] = {
    {"#FFE3BD", "#2F6CB0", "#AFC4CE", 1, {0.40f, 0.47f, 0.58f}, {0.05f, 0.08f, 0.18f}, 0.55f},
    {"#FFF0D8", "#2F6CB0", "#AFC4CE", 1.6, {0.52f, 0.50f, 0.46f}, {0.28f, 0.27f, 0.25f}, 0.55f},
    {"#FFF1DC", "#2F6CB0", "#AFC4CE", 1, {0.36f, 0.41f, 0.46f}, {0.05f, 0.05f, 0.05f}, 0},
};
const Air night = {"#000000", "#010309", "#081630", 0, {0.012f, 0.016f, 0.028f}, {0.004f, 0.006f, 0.012f}, 0.3f};

void Fill(const Air& air) {
    const Colour horizon = Colour::FromHex(air.horizon);
    Lighting::sky->Set("_Zenith", Colour::FromHex(air.zenith));
    Lighting::sky->Set("_Horizon", horizon);
    Graphics::globals.Set("_Haze", horizon.WithAlpha(air.haze));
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
    // A sun at height 0 already counts as night, whatever the place.
    const Air& now = sunHeight > 0 ? air[place] : night;
    // The light points away from where the sun stands: heading 90 turns it to 270.
    transform().SetRotation(FromEuler({sunHeight, sunHeading + 180, 0}));
    sun->colour = Colour::FromHex(now.sun);
    sun->strength = now.sunStrength;
    Fill(now);
}

void Daylight::OnDestroyed() {
    Graphics::globals.Remove("_Haze");
    Lighting::Reset();
}
