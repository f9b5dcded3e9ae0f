/*
 * Swaps the lighting of the scene for that of a studio while something is drawn, then puts it
 * back. Surroundings copies the global light settings when it is made, and Use writes them back.
 * During keeps one copy of the scene for each call and one of the studio for good.
 */
#include "game/ships/icons/IconLight.h"

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Lighting.h"
#include "game/space/environment/light/Daylight.h"

// Everything but lamps that lights a picture
struct IconLight::Surroundings {
    std::shared_ptr<Material> sky = Lighting::sky;
    AmbientProbe ambient = Lighting::ambient;
    double ambientStrength = Lighting::ambientStrength;
    std::shared_ptr<const Texture> reflection = Lighting::reflection;
    double reflectionStrength = Lighting::reflectionStrength;
    PropertyBlock globals = Graphics::globals;  // haze, night

    void Use() const {
        Lighting::sky = sky;
        Lighting::ambient = ambient;
        Lighting::ambientStrength = ambientStrength;
        Lighting::reflection = reflection;
        Lighting::reflectionStrength = reflectionStrength;
        Graphics::globals = globals;
    }
};

// Off except within During, so that it does not light the scene.
IconLight::IconLight(SceneObject& holder) : sun(holder.AddChild("Icon Light").Add<Light>()) { sun->SetEnabled(false); }
IconLight::~IconLight() = default;

void IconLight::SetSun(const Double3& turn, double newIntensity) {
    sun->transform().SetRotation(FromEuler(turn));
    intensity = newIntensity;
}

void IconLight::During(const std::function<void()>& draw) {
    // Must be taken before the studio is worked out, which overwrites the same globals.
    const Surroundings scene;
    const std::vector<Light*> lamps = Light::All();
    for (Light* lamp : lamps) lamp->SetEnabled(false);
    if (!studio) {
        Graphics::globals.Clear();
        Lighting::ambientStrength = Lighting::reflectionStrength = 1;
        Daylight::Fill(Daylight::Studio, *sun);
        // Its members read the globals as they stand now, just after the studio filled them.
        studio = std::make_unique<Surroundings>();
        // The unscaled strength is kept, so the intensity of one icon does not multiply into the
        // next.
        sunStrength = sun->strength;
    }
    studio->Use();
    sun->strength = sunStrength * intensity;
    sun->SetEnabled(true);
    draw();
    sun->SetEnabled(false);
    for (Light* lamp : lamps) lamp->SetEnabled(true);
    scene.Use();
}
