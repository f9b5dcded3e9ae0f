/*
 * Works out the light for one eye position: direction, colour and strength of the sun, light from
 * sky and ground, haze, and the material of the sky. Nearly all of it follows from the sine of the
 * sun's height, the height above the ground and the air of the view's planet. The results go to
 * the shared Lighting and Graphics::globals. OnCreated makes the sun and the sky material that
 * ShineAt then relies on.
 */
#include "game/environment/light/SpaceLight.h"

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Lighting.h"
#include "engine/graphics/Material.h"
#include "engine/scene/SceneObject.h"
#include "game/environment/sky/AirLook.h"
#include "game/planets/Planetarium.h"
#include "game/time/TimewarpManager.h"
#include "game/world/WorldView.h"

COMPONENT(SpaceLight)

namespace {
constexpr double sunStrength = 1.8;
const Vector3 skyLight(0.20f, 0.28f, 0.40f), skyLightFromAbove(0.23f, 0.32f, 0.51f);
const Vector3 starLight(0.12f, 0.145f, 0.2f);   // more than there is: nobody likes to lose sight of his rocket
const Vector3 groundShine(0.10f, 0.15f, 0.2f);  // of a sunlit planet that fills half the sky
const Vector3 haze(0.57f, 0.87f, 1.03f), nightHaze(0.025f, 0.032f, 0.073f);

// Also runs backwards if low is the greater bound: Smooth(0.3, -0.02, x) rises as x falls. The
// bounds must differ.
double Smooth(double low, double high, double value) {
    const double part = std::clamp((value - low) / (high - low), 0.0, 1.0);
    return part * part * (3 - 2 * part);
}

// Light from all sides, more of it from one.
AmbientProbe Probe(const Vector3& all, const Vector3& from, const Double3& side) {
    // One even part, then one for each axis in the order y, z, x, as is usual for spherical
    // harmonics.
    AmbientProbe probe;
    probe.values[0] = all;
    probe.values[1] = from * float(side.y);
    probe.values[2] = from * float(side.z);
    probe.values[3] = from * float(side.x);
    return probe;
}
}

void SpaceLight::OnCreated() {
    sun = object().Add<Light>();
    Lighting::sky = std::make_shared<Material>("Space");
}

void SpaceLight::OnDestroyed() {
    Graphics::globals.Remove("_Haze");
    Lighting::Reset();
}

void SpaceLight::ShineAt(const Location& view, const Double3& eye) {
    const Double3 sunWay =
        (WorldView::FromSolar_Pos(Planetarium::main->rootPlanet->solarSystemPosition) - eye).normalized();
    const Double3 up = view.pos.normalized();
    // Height is kept from going below 0, so that ratio stays at most 1 and the root below is real.
    const double sine = Double3::Dot(up, sunWay), height = std::max(view.Height(), 0.0);
    const double ratio = view.planet->radius / (view.planet->radius + height);
    // The horizon sinks as one climbs. At a height of one radius, ratio is 0.5 and horizon -0.87:
    // the sun shows until it is 60 degrees below level.
    const double horizon = -std::sqrt(1 - ratio * ratio);
    // A narrow band around the horizon: on the ground, with the sun at sine 0, this gives 0.35.
    const double risen = Smooth(horizon - 0.01, horizon + 0.015, sine);
    const AirLook air = AirLook::Of(*view.planet);
    // A far wider band, for twilight: at sine 0 the sky still has 0.65 of its light.
    const double day = Smooth(-0.18, 0.12, sine), thickness = air.DensityAt(height);

    transform().LookAlong(-sunWay, Double3::up);
    const Vector3 light = air.Sunlight(air.Column(height, sine - horizon));
    // Splits the light into a colour whose strongest part is 1 and a strength. The lower bound
    // keeps the division from blowing up when hardly any light comes through.
    const float strongest = std::max({light.x, light.y, light.z, 1e-3f});
    sun->colour = Colour::FromLinear(glm::vec4(light / strongest, 1));
    sun->strength = sunStrength * risen * strongest;

    // The two take turns: air hides the shine of the ground, which comes in as the air thins and
    // fades with the square of the distance from the planet's middle.
    const float sky = float(day * thickness), shine = float(day * ratio * ratio * (1 - thickness));
    // Ground shine is subtracted from the upper side, so that it comes from below.
    Lighting::ambient = Probe(starLight + skyLight * sky + groundShine * shine * 0.6f,
                              skyLightFromAbove * sky - groundShine * shine, up);
    const float evening = float(Smooth(0.3, -0.02, sine));
    const Vector3 tint = glm::mix(Vector3(1), Vector3(1.1f, 0.65f, 0.45f), evening);
    Graphics::globals.Set("_Haze", glm::vec4(haze * glm::mix(nightHaze, tint, float(day)), 0.5 * thickness));
    Graphics::globals.Set("_LandFar", Smooth(600, 2400, height));
    // Bounds reversed: 1 up to 2450 m, 0 from 2600 m.
    Graphics::globals.Set("_LandSeen", Smooth(2600, 2450, height));  // then the planet's own picture takes over
    SetSky(view, sunWay);
}

void SpaceLight::SetSky(const Location& view, const Double3& sunWay) const {
    // A surface-relative view turns with its planet, so its directions need the planet's turn to
    // reach the stars. UpdateEnvironment in WorldEnvironment applies the inverse.
    const Rotation toStars =
        view.surfaceRelative ? view.planet->GetLocalToGlobalQuaternion(TimewarpManager::main->worldTime) : NoRotation();
    Lighting::sky->Set("_SunWay", sunWay);
    Lighting::sky->Set("_Turn", glm::mat4(glm::mat4_cast(toStars)));
}
