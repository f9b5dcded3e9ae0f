#include "game/environment/Daylight.h"

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Lighting.h"
#include "engine/graphics/Material.h"
#include "engine/scene/Scene.h"

COMPONENT(Daylight)

namespace {
struct Air {
    const char *zenith, *horizon;
    Vector3 ambient, ambientFromAbove;  // linear light: from all sides, and what faces up gets more of
    float haze;                         // in a thousand units
};
const Air day{"#3F76B0", "#A9BFCA", {0.40f, 0.47f, 0.58f}, {0.05f, 0.08f, 0.18f}, 0.35f};
const Air night{"#02040C", "#0A1A38", {0.012f, 0.016f, 0.028f}, {0.004f, 0.006f, 0.012f}, 0.2f};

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
    made.sun->colour = morning;
    made.SetSun(90, 26);
    return made;
}

void Daylight::OnDestroyed() {
    Graphics::globals.Remove("_Haze");
    Lighting::Reset();
}

void Daylight::SetSun(double heading, double height) {
    transform().SetRotation(FromEuler({height, heading + 180, 0}));
    sun->strength = height > 0 ? 1 : 0;
    Fill(height > 0 ? day : night);
}
